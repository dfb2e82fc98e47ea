"""Impatient keys and odd files never cost the player his game or his car's controls."""
import random
import struct

from stage import *


def start_with_intro(desk, *arguments):
    game = desk.start("tarmavox", "-w", "-d", *arguments)
    game.wait_for_line(f"^Entering mode {INTRO}$")
    return game


def first_tile_of_the_hardest_level(desk):
    game = desk.game(TARMAVOX_SEED="")
    game.wait_for_mode(MAIN_MENU)
    game.choose_drive(level=3)
    game.command("tarmavox drivers")
    tile = game.wait_for_line(r"^Driver \d+, .* at (\d+, \d+)$")[1]
    game.end()
    return tile


with Stage() as stage:
    desk = stage.desk()
    game = start_with_intro(desk)
    game.hammer("Escape", "Escape")
    game.wait_for_mode(MAIN_MENU)
    expect("the second Escape is dropped", "Caught keypress" in game.output())
    game.press("Home", "Down", "Down", "Down")
    game.hammer("Return", "Return")
    game.wait_for_mode(NETWORK_MENU)
    expect("the second Enter chooses nothing in the next menu", "Prompt:" not in game.output())
    game.hammer("Escape", "Escape")
    game.wait_for_mode(MAIN_MENU)

    window = game.area
    game.press("alt+Return")
    game.wait("Alt+Enter gives the whole screen", lambda: game.follow() or game.area != window)
    game.press("alt+Return")
    game.wait("and the window again", lambda: game.follow() or game.area[2:] == window[2:])
    expect("Alt+Enter is never taken for Enter", "Paused" not in game.output())
    game.press("Home", "Return")
    game.wait_for_line("^Paused$")
    game.hammer("Return", "Return")
    game.wait_for_mode(STATION_MENU)
    expect("the second Enter starts no episode", "Entering mode 26" not in game.output())
    game.press("Escape")
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Return")
    game.wait_for_field()
    for key, question in ("Return", "Box: A career already exists"), ("Escape", "A field takes text"), ("Escape", "Resumed"):
        game.hammer(key, key)
        game.wait_for_line(f"^{question}")
        game.wait_for_line("^Caught keypress$")
    expect("no career is overwritten and no game left by a key too many", game.process.poll() is None
           and game.output().count(f"Entering mode {STATION_MENU}") == 1)
    game.press("Home", "Down", "Return")
    entered = game.output().count(f"Entering mode {STATION_MENU}")
    game.wait("who hammers Enter gets through the list of careers", lambda: desk.run("xdotool", "key", "Return")
              or game.output().count(f"Entering mode {STATION_MENU}") > entered)
    game.wait_for_mode(STATION_MENU)
    game.press("Escape")
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Up", "Return")
    game.wait_for_mode(FACTORY)
    entered = game.output().count(f"Entering mode {MAIN_MENU}")
    for leave_shop in lambda: game.hammer("Escape", "Escape"), lambda: game.click(540, 440, times=30):
        game.click(300, 48)
        game.wait_for_line("^The shop offers")
        leave_shop()
        game.wait_for_line("^Caught keypress$")
    expect("however often one clicks to leave the shop, one stays in the factory", game.output().count(f"Entering mode {MAIN_MENU}") == entered)
    game.end()

    # A hot-spot map whose one key has a code that no keyboard has.
    (desk.home / "resources").mkdir()
    (desk.home / "resources/201.dat").write_bytes(b"HSPT" + struct.pack("<11i", 0, 1, 1, 0, 1 << 30, 1, 2, 0, 0, 9, 9))
    (desk.home / "input.cfg").write_bytes(random.Random(1).randbytes(200))
    game = start_with_intro(desk, stage.town())
    with game.holding("Escape"):
        game.wait_for_mode(DRIVING)
        standing = game.wait_for_rest("a held Escape opens no menu", percent=5)
    expect("the drive goes on", "Paused" not in game.output())
    with game.holding("Up"):
        game.wait_for_change("with noise in its keys' file the car drives", standing, 10)
    game.press("shift+c")
    game.wait_for_line("^Camera View Selected: Chase View$")
    game.press("Escape", "Down", "Down", "Return")
    game.wait_for_line("^Paused$")
    game.wait_for_rest("the controls are shown", percent=5)
    expect("and the game ends in order", game.end() == 0)

    stage.town(desk.home / "cities/aaa.pvx", "town")
    first = first_tile_of_the_hardest_level(desk)
    expect("no two games begin alike", any(first_tile_of_the_hardest_level(desk) != first for _ in range(3)))
