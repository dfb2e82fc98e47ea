"""A race is made in the course editor with mouse and keys, started in the game, and loaded again."""
import os
import signal

from editor import EDITOR, Map, fill_in
from stage import DRIVING, GARAGE, INTRO, MAIN_MENU, STATION_MENU, Stage, expect

TITLE = "0 Cut & Thrust"  # the channel sorts by title
ROUTE, CHECKPOINT, SELECTED = 0x00FF00, 0xFF0000, 0xF66E00
RIGHT_BUTTON = 3


def start_race(game):
    game.wait_for_line(f"^Entering mode {INTRO}$")
    game.follow("Tarmavox\"")
    game.press("space")
    game.wait_for_mode(MAIN_MENU)
    menu = game.look()
    game.press("Home", "Return")
    game.wait_for_change("the question for a name", menu)
    game.press("Return")
    game.wait_for_line(f"^On KMIX: {TITLE}$")
    game.wait_for_mode(STATION_MENU)
    television = game.look()
    game.press("Down", "Up")
    game.wait_for_change("the first channel lists the race", television, 10)
    game.press("Return")
    for _ in range(3):
        game.wait_for_line("^ 1 of type Racer placed")
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_mode(DRIVING)
    game.look("the starting grid")


with Stage() as stage:
    desk = stage.desk(size=(1280, 800))
    editor = desk.start("trovane")
    editor.wait_for_rest("the title picture", percent=1)
    fill_in(editor, "alt+c", "Select City File", "mow")
    city = Map(editor)
    expect("a tile has four pixels", city.tile_side == 4)

    for tile in (50, 66), (70, 66), (60, 72), (30, 30):
        editor.click(*city.place(*tile))
    city.wait_for("the route is green", (55, 66), ROUTE)
    editor.press("alt+k", "End", "alt+d", "alt+k", "Down")
    editor.click(*city.place(74, 69), button=RIGHT_BUTTON)
    city.wait_for("a checkpoint has moved", (74, 69), SELECTED)
    editor.press("alt+t")
    editor.type(f"{TITLE}\t300\t10\t")
    editor.press("Up", "Tab", "Up", "Up", "Up", "Tab", "Down")
    city.wait_for("the second lap closes the course", (46, 69), ROUTE)
    fill_in(editor, "alt+s", "scn", "cut")
    editor.wait("the race is saved", (desk.home / "scenarios/movie/cut.scn").exists)

    editor.press("alt+e")
    start_race(editor)  # the game writes into the editor's output
    game = int(desk.run("xdotool", "getactivewindow", "getwindowpid"))
    os.kill(game, signal.SIGINT)
    editor.follow(EDITOR)
    editor.press("Escape")
    expect("a saved race lets the editor end at once", editor.wait_for_end() == 0)

    large = stage.desk("large", size=(2200, 1400))
    editor = large.start("trovane", QT_SCALE_FACTOR="2", TARMAVOX_HOME=str(desk.home))
    fill_in(editor, "alt+l", "Select Scenario file", "cut")
    city = Map(editor)
    expect("twice the scale has twice the pixels", city.tile_side == 8)
    editor.click(*city.place(46, 69))
    city.wait_for("the loaded race has a new checkpoint", (46, 69), CHECKPOINT)
    editor.press("alt+x")
    editor.follow("Save Scenario")
    editor.wait_for_rest("the question")
    editor.press("alt+n")
    expect("No ends the editor", editor.wait_for_end() == 0)
