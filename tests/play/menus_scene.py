"""From the main menu to a drive, back, and out of the game."""
from stage import *

with Stage() as stage:
    stage.town(stage.desk().home / "cities/town.pvx")
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    main_menu = game.look("main menu")
    game.press("Home", "Down", "Down", "Return")
    game.wait_for_change("the cities are listed", main_menu, 10)
    game.hammer("Return", "Return")
    game.wait_for_line("^Entering mode 26$")
    game.wait_for_mode(MAIN_MENU)
    game.press("Return")
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_mode(DRIVING)
    expect("a city is loaded once, however impatient the player", game.output().count("Entering mode 26\n") == 1)
    game.wait_for_change("the player's choice leads into the city", main_menu, 50)

    game.press("Escape", "Home", "Down", "Down", "Down", "Return", "Return")
    game.wait_for_mode(MAIN_MENU)
    game.press("Home")
    game.wait_for_same("the play menu leads back", main_menu, percent=10)
    game.press("Escape")
    expect("Escape in the main menu ends the game", game.wait_for_end() == 0)
