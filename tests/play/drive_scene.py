"""A city on the command line leads straight into the drive."""
from stage import *

SPEEDOMETER, MAP = (60, 310, 100, 90), (500, 345, 130, 110)

with Stage() as stage:
    game = stage.game(stage.town())
    game.wait_for_mode(DRIVING)
    standing = game.look("standing")
    expect("the city is seen", standing.colors() > 60)
    game.wait_for_same("a standing car sees a standing city", standing, percent=5)

    with game.holding("Up"):
        game.wait_for_change("the speedometer goes up", standing, 0.2, SPEEDOMETER)
        seen = game.wait_for_change("the car drives", standing, 10)
        with game.holding("Left"):
            game.wait_for_change("the car goes round a corner", seen, 20)
            seen = game.wait_for_change("the map goes along", seen, 0.7, MAP)
            seen = game.wait_for_change("the picture never stands while the car moves", seen, 2)
    expect("the picture isn't dark", seen.colors() > 60)
    game.press("c")
    game.wait_for_change("the car is seen from outside", seen, 70, (0, 330, 640, 150))

    game.press("Escape")
    game.wait_for_line("^Paused$")
    with game.holding("Up"):
        menu = game.wait_for_rest("the menu holds the world still", percent=5)
    game.press("Escape")
    game.wait_for_change("the drive goes on", menu, 5)

    expect("Ctrl+C ends the game in order", game.end() == 0)
    expect("the settings are kept", (game.home / "tarmavox.cfg").exists())
