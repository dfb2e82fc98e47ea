"""The keys of every screen, and the cheat codes as a player types them."""
from stage import *

RIGHT_OF_HELP = (440, 80, 80, 200)  # within the help, and clear of the cars that turn on their tables


def ask_for_help(game, where):
    game.press("F1")
    game.wait_for_line("^Paused$")
    game.wait_for_picture(f"help opens {where}",
                          lambda seen: seen.count(lambda *color: not any(color), RIGHT_OF_HELP) > 8000)
    game.press("F1")
    game.wait_for_line("^Resumed$")


with Stage() as stage:
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("End", "Return")
    game.wait_for_mode(FACTORY)
    ask_for_help(game, "in the factory")
    game.end()

    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Return", "Return")
    game.wait_for_mode(STATION_MENU)
    game.press("Return")
    game.wait_for_mode(GARAGE)
    ask_for_help(game, "in the garage")
    game.press("ctrl+v")
    game.wait_for_line("^Box: Tarmavox")
    game.press("Return", "Escape")
    game.wait_for_mode(DRIVING)

    for words, question, answer in (("fandrel", "vehicle gravity", "^Gravity = 128 "),
                                    ("quilb", "vehicle gravity", "^Gravity = 32 "),
                                    ("drelk", "server players", r"^\$999999,"),
                                    ("plumtart plumtart", "vehicle stuff", "^ +Missile Launcher$")):
        game.cheat(words)
        game.wait_for_line("^Resumed$")
        game.command(question)
        game.wait_for_line(answer)
