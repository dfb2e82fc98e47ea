"""What the player sets up acts at once and is there again at the next start, whatever ends the game."""
import signal

from stage import *

SOUND_PANEL, KEYBOARD = (180, 320, 200, 80), (64, 56, 514, 194)


def start(stage):
    game = stage.game(stage.town())
    game.wait_for_mode(DRIVING)
    return game


def open_next_screen(game, name):
    menu = game.wait_for_rest("the menu is there", percent=5)
    game.press("Down", "Return")
    game.wait_for_change(name, menu, 20)
    return game.wait_for_rest(name, percent=5)


with Stage() as stage:
    game = start(stage)
    game.press("Escape")
    before = open_next_screen(game, "the sound settings")
    game.click(250, 363)
    game.wait_for_change("the game's volume changes", before, 0, SOUND_PANEL)
    volume = game.wait_for_rest("the volume", area=SOUND_PANEL)
    game.press("Return")
    before = open_next_screen(game, "the controls")
    game.click(370, 316)
    game.click(159, 160)
    game.wait_for_picture("E accelerates", lambda now: now.change(before, (150, 150, 20, 20)) > 20)
    game.point(590, 240)
    keys = game.wait_for_rest("the keys", area=KEYBOARD)
    game.click(414, 418)
    game.press("Escape")
    game.wait_for_line("^Resumed$")
    standing = game.wait_for_rest("the car stands", percent=5)
    with game.holding("e"):
        game.wait_for_change("a new key drives the car", standing, 10)
    game.end(signal.SIGKILL)

    game = start(stage)
    game.press("Escape", "Down", "Return")
    game.wait_for_same("the volume is kept", volume, area=SOUND_PANEL)
    game.press("Escape")
    open_next_screen(game, "the controls again")
    game.click(370, 316)
    game.click(590, 240)
    game.wait_for_same("the key is kept", keys, area=KEYBOARD)
