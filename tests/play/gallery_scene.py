"""The helicopter's cockpit over a drive, and the two menus that no menu leads to."""
from stage import *

RACE_MENU, NAME_MENU = 14, 15
DIALS, FLAPS, RADIO, SEATS = (0, 400, 454, 80), (565, 20, 75, 265), (15, 368, 100, 30), (460, 370, 170, 60)
FIRST_SEAT, MISSION_LINE, MARKER_TOGGLE = (468, 375, 27, 33), (485, 416, 145, 13), (482, 382, 15, 15)
# Where each gauge is, and a value for either end that lies far beyond it.
GAUGES = {"fuel": ((10, 460, 88, 16), -1, 99999), "condition": ((130, 415, 62, 62), -5, 30000),
          "height": ((290, 410, 52, 52), 0, 975), "speed": ((370, 402, 56, 56), -50, 30000),
          "pitch": ((223, 418, 31, 37), -30000, 30000), "roll": ((223, 418, 31, 37), -30000, 30000),
          "water": ((518, 67, 55, 10), -1, 2000000000), "money": ((20, 410, 74, 14), -2000000000, 2000000000),
          "points": ((20, 435, 75, 13), -1, 2000000000), "supplies": ((518, 232, 56, 20), -3, 99)}
FLAP_BUTTONS = [(612, 41), (612, 55), (589, 39), (523, 49), (591, 114), (591, 173), (591, 189), (591, 246)]


def start(stage, screen, mode, *arguments):
    game = stage.desk().start("screen_gallery", screen, "-w", "-d", *arguments)
    game.wait_for_mode(mode)
    return game


@contextlib.contextmanager
def pressing(game, x, y):
    game.point(x, y)
    game.desk.run("xdotool", "mousedown", 1)
    yield
    game.desk.run("xdotool", "mouseup", 1)


def wait_until_told(game, line):
    """The console may be quicker than the mouse."""
    since = len(game.output())
    game.wait(line, lambda: game.command("tell") or re.search(f"^{line}$", game.output()[since:], re.M))


def move_gauges(game):
    for end, name in (2, "full"), (1, "empty"), (2, "full again"):
        before = game.look()
        for gauge, facts in GAUGES.items():
            game.command(f"set {gauge} {facts[end]}")
        if name != "full":  # some have been there from the start
            game.wait_for_picture(f"every gauge is {name}",
                                  lambda now: all(now.change(before, area) > 0 for area, *_ in GAUGES.values()))
        game.command("tell")
        game.wait_for_line("^Map zoom")
        game.wait_for_rest("the gauges rest", area=DIALS)


def tune_radio(game):
    before = game.look()
    game.click(85, 380)
    game.click(102, 370)
    wait_until_told(game, r"Radio on, station (\d+) of \1")
    game.wait_for_change("the radio's markers move", before, 0, RADIO)
    game.click(20, 380)
    game.click(102, 393)
    wait_until_told(game, r"Radio off, station 1 of \d+")


def press_flap_buttons(game):
    for x, y in FLAP_BUTTONS:
        button, up = (x - 5, y - 5, 10, 10), game.look()
        with pressing(game, x, y):
            game.wait_for_change("a button goes down", up, 10, button)
        game.wait("and up", lambda: game.look().change(up, button) == 0)


def use_map(game):
    before = game.look()
    game.click(471, 351, times=2)
    wait_until_told(game, "Map zoom 1")
    game.drag((471, 351), (400, 200))  # let go beside the button
    game.click(489, 351)
    wait_until_told(game, "Map zoom 2")
    game.command("set mission")
    game.command("set marker 2")
    game.wait_for_change("the mission is named", before, 0, MISSION_LINE)
    game.click(489, 389)
    game.wait_for_change("the markers are off", before, 10, MARKER_TOGGLE)
    game.click(489, 389)
    with pressing(game, 530, 320):
        game.point(545, 335)
        game.point(550, 352)
        game.wait_for_change("the marker has a menu", before, 20, (535, 325, 60, 30))
    wait_until_told(game, "Vehicle 2 is called off")


def drag_passenger(game):
    before = game.look()
    game.command("set passengers 11")
    game.click(633, 445)
    game.wait_for_change("the seats slide up", before, 40, SEATS)
    seated = game.wait_for_rest("all is open", area=SEATS)
    with pressing(game, 480, 390):
        game.point(200, 380)
        game.wait_for_change("a passenger hangs on the pointer", seated, 30, (187, 364, 27, 33))
        expect("his seat is empty", game.look().change(seated, FIRST_SEAT) > 20)
    game.wait_for_same("he sits again, for the city has no people that he could join", seated, 0, FIRST_SEAT)


def drive_out_of_garage(game):
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_mode(DRIVING)


with Stage() as stage:
    game = start(stage, "cockpit", DRIVING, stage.town())
    for play in move_gauges, tune_radio, press_flap_buttons, use_map, drag_passenger:
        play(game)
    shown = game.look()
    game.press("F7")
    game.wait_for_change("the flaps go", shown, 30, FLAPS)
    game.press("F7", "F6")
    game.wait_for_change("the cockpit goes", shown, 50, DIALS)
    game.press("F6", "ctrl+q")
    game.wait_for_same("it comes back around a coarse view", shown, 0, DIALS)
    game.press("ctrl+i")
    game.wait_for_change("the keys are listed over it", shown, 40)
    game.press("Return")
    game.wait_for_same("it outlasts the list", shown, 0, DIALS)
    game.end()

    for kind in 1, 2:
        game = start(stage, "race", RACE_MENU)
        menu = game.look("the race menu")
        game.press("Return")
        game.wait_for_change("a box says that there is no plain race", menu, 20)
        game.press("Return", *["Down"] * kind, "Return", "Return")
        drive_out_of_garage(game)
        expect(f"a race of kind {kind}", f"Starting a race of kind {kind}\n" in game.output())
        game.end()

    game = start(stage, "name", NAME_MENU)
    game.press("Return")
    game.wait_for_mode(STATION_MENU)
    game.press("Return")
    drive_out_of_garage(game)
    game.look("an episode")
