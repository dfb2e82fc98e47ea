"""The helicopter's cockpit over a drive, and the two menus that no menu leads to."""
from stage import *

RACE_MENU, NAME_MENU = 14, 15
DIALS, FLAPS, RADIO, SEATS = (0, 400, 454, 80), (565, 20, 75, 265), (15, 368, 100, 30), (460, 370, 170, 60)


def start(stage, screen, mode, *arguments):
    game = stage.desk().start("screen_gallery", screen, "-w", "-d", *arguments)
    game.wait_for_mode(mode)
    return game


with Stage() as stage:
    game = start(stage, "cockpit", DRIVING, stage.town())
    before = game.look("the cockpit")
    for value in ("fuel 500", "condition 20", "height 150", "speed 300", "pitch 300", "roll -300", "water 1000",
                  "money 123456", "points 100", "supplies 6", "passengers 11", "mission", "marker 2"):
        game.command("set " + value)
    game.wait_for_change("the gauges move", before, 1, DIALS)
    game.click(25, 380)
    game.click(102, 393)
    game.wait_for_change("the radio is tuned and off", before, 0, RADIO)
    game.drag((530, 320), (545, 335), (550, 352))
    game.wait_for_line("^Undispatching vehicle 2$")
    game.click(633, 445)
    game.wait_for_change("the seats slide up", before, 40, SEATS)
    shown = game.wait_for_rest("all is open", area=SEATS)
    game.press("F7")
    game.wait_for_change("the flaps go", shown, 30, FLAPS)
    game.press("F7", "F6")
    game.wait_for_change("the cockpit goes", shown, 50, DIALS)
    game.press("F6", "ctrl+q")
    game.wait_for_same("it comes back around a coarse view", shown, 0, DIALS)
    game.press("ctrl+i")
    game.wait_for_change("the keys are listed over it", shown, 40)
    game.end()

    game = start(stage, "race", RACE_MENU)
    game.look("the race menu")
    game.press("Down", "Down", "Return", "Return")
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_line("^Starting a race of kind 2$")
    game.wait_for_mode(DRIVING)
    game.end()

    game = start(stage, "name", NAME_MENU)
    game.press("Return")
    game.wait_for_mode(STATION_MENU)
    game.look("the stations")
