"""The disk fills up. Whatever kind of file is saved then, the old one stays whole and the player is told.

Each kind plays until it has an old file, hands over the program whose disk is to be full, and saves again."""
import resource

from editor import Map, fill_in
from kit import *
from network_game import fetch_city, open_box
from scenarios import write_scenario

# A limit to the length of its files is a full disk to a program, once it is deaf to the limit's signal and its
# output goes through a pipe.
WITH_A_SMALL_DISK = ["bash", "-c", 'trap "" XFSZ; exec "$@" > >(exec cat) 2>&1', "-"]
ROOM = 16  # bytes
NAME_FIELD = (186, 186, 116, 24)


def dark(*color):
    return max(color) < 60


def in_the_game_menu(stage):
    game = stage.game(stage.town())
    game.wait_for_mode(DRIVING)
    open_box(game, "Escape")
    return game


def open_screen(game, *keys):
    menu = game.wait_for_rest("the menu", percent=5)
    game.press(*keys, "Return")
    game.wait_for_change("a screen opens", menu, 20)
    game.wait_for_rest("the screen", percent=5)  # sooner, a key is a double strike of the last one


def settings(stage):
    game = in_the_game_menu(stage)
    open_screen(game, "Down")
    game.press("Return")
    yield game, "*.cfg"
    open_screen(game)
    game.click(250, 363)
    game.press("Return")
    game.wait_for_line("^Box: Your settings .* could not be saved")


def keys(stage):
    def bind(x, y):
        game.click(370, 316)
        game.click(x, y)
        game.click(414, 418)
    game = in_the_game_menu(stage)
    open_screen(game, "Down", "Down")
    bind(159, 160)
    yield game, "input.cfg"
    open_screen(game)
    bind(159, 160)
    game.wait_for_line("^Box: Your new keys .* could not be saved")


def career(stage):
    def new_game():
        game.press("Home", "Return")
        game.enter("")
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    new_game()
    game.wait_for_mode(STATION_MENU)
    game.press("Escape")
    game.wait_for_mode(MAIN_MENU)
    yield game, "*.tmv"
    new_game()
    game.wait_for_line("^Box: A career already exists")
    game.press("y")
    game.wait_for_line("^Box: File Error: Write error")
    told = game.wait_for_rest("the box", percent=1)
    game.press("Return")
    game.wait_for_picture("only then the name is asked for again",
                          lambda now: now.count(dark, NAME_FIELD) > 10 * told.count(dark, NAME_FIELD) + 1000)


def won_episode(stage):
    write_scenario(stage.desk().home / "scenarios/Movie/a.scn", "0 Down the Road", 0, (0, 60, 39, 70))
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Return")
    game.enter("")
    game.wait_for_mode(STATION_MENU)
    game.press("Return")
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_mode(DRIVING)
    yield game, "*.tmv"
    with game.holding("Up"):
        game.wait_for_line("^Scenario won$")
    game.wait_for_line("^The episode is over$")
    game.press("Return")
    game.wait_for_line("^Entering mode 27$")
    game.press("space")
    game.wait_for_line("^Entering mode 23$")
    game.wait_for_line("^Box: File Error: Write error")


def car(stage):
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Down", "Down", "Down", "Down", "Return")
    game.wait_for_mode(FACTORY)
    game.click(615, 25)
    for shop in (300, 48), (300, 32):
        game.click(*shop)
        game.wait_for_line("^The shop offers")
        game.click(340, 440)
        game.press("Escape")
    game.click(60, 252)
    game.wait_for_line("^Box: ")
    game.press("Return")
    yield game, "*.car"
    game.click(155, 190)
    game.click(60, 252)
    game.wait_for_line("^Box: A car already exists")
    game.press("y")
    game.wait_for_line("^Box: File Error: Write error")


def race(stage):
    editor = stage.desk().start("trovane")
    editor.wait_for_rest("the title picture", percent=1)
    fill_in(editor, "alt+c", "Select City File", "mow")
    editor.click(*Map(editor).place(50, 66))
    editor.press("alt+t")
    editor.type("Own")
    fill_in(editor, "alt+s", "scn", "own")
    yield editor, "own.scn"
    fill_in(editor, "alt+s", "scn", "own", then="Replace Scenario")
    editor.press("alt+y")
    editor.follow("Save Failed")


def city(stage):
    kit = Kit(stage.desk(), stage.town(stage.desk().home / "cities/own.pvx"))
    kit.show(CITY)
    yield kit, "own.pvx"
    kit.press("alt+f", "s", "Return")
    kit.wait_for_line("^Message: Error Writing File")
    kit.wait("a box", kit.in_new_box)


def object_set(stage):
    kit = Kit(stage.desk())
    kit.press("alt+f", "a", "Down", "Return")
    kit.file("Save Working", "own")
    kit.message("Object Set saved as", "Return")
    kit.back()
    yield kit, "own.kif"
    kit.press("alt+f", "s", "Down", "Return")
    kit.wait_for_line("^Message: Error Writing File")
    kit.wait("a box", kit.in_new_box)


def settings_of_the_kit(stage):
    Kit(stage.desk()).quit("City")
    kit = Kit(stage.desk())
    yield kit, "winkivra.ini"
    kit.press("alt+F9")
    kit.message("Are you sure", "alt+y")
    kit.message("Do you want to save your City", "alt+n")
    kit.wait_for_line("^Message: Error Writing File")
    kit.wait("a box", kit.in_new_box)


def downloaded_city(stage):
    host = stage.desk("host").game(stage.town("street.pvx", "street"))
    host.wait_for_mode(DRIVING)
    host.command("server host")
    host.wait_for_line("^Host Mode$")
    guest = stage.game(stage.town(stage.desk().home / "cities/street.pvx"))
    guest.wait_for_mode(DRIVING)
    yield guest, "street.pvx"
    guest.command("server guest 127.0.0.1")
    fetch_city(guest, "The host's city of this name is not the same")
    guest.wait_for_line("^Shutting down in THREADCODE_NETJOIN_FAILED")
    guest.wait_for_line("^Box: ")


def files_in(home):
    """Without what libraries keep in hidden folders."""
    return {file: file.read_bytes() for file in home.rglob("*")
            if file.is_file() and not file.relative_to(home).parts[0].startswith(".")}


for kind in settings, keys, career, won_episode, car, race, city, object_set, settings_of_the_kit, downloaded_city:
    with Stage(network=kind is downloaded_city, act=kind.__name__) as stage:
        stage.launcher += WITH_A_SMALL_DISK
        play = kind(stage)
        program, pattern = next(play)
        program.wait(f"there is an old {pattern}", lambda: any(program.home.rglob(pattern)))
        before = files_in(program.home)
        resource.prlimit(program.process.pid, resource.RLIMIT_FSIZE, (ROOM, ROOM))
        next(play, None)
        program.wait_for_rest("the player is told", percent=10)
        expect(f"{kind.__name__}: all files are as they were", files_in(program.home) == before)
