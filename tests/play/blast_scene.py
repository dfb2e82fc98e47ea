"""The power station of a saved game burns down: the picture turns white, and clears over a city in ruins."""
from saved_games import *
from stage import *

VIEW = (0, 0, 640, 300)


def is_white(picture):
    return picture.count(lambda *parts: min(parts) > 200, VIEW) > 0.95 * 640 * 300


with Stage() as stage:
    town = stage.folder / "mowerdale.pvx"
    shutil.copy(stage.build / "data/cities/mowerdale.pvx", town)
    game = stage.game(save_game(town, "meltdown", [flame(73, 50, 0, -60, seconds=4)]))
    game.wait_for_mode(DRIVING)
    before = game.look("before")
    game.wait_for_line("^The blast$")
    game.wait_for_picture("the picture turns white", is_white)
    game.wait_for_line("^The blast is over$")
    game.wait_for_picture("it clears over ruins", lambda now: not is_white(now) and now.change(before, VIEW) > 10)
    with game.holding("Up"):
        game.wait_for_change("the car drives on", game.look(), 10, VIEW)
    expect("the game ends well", game.end() == 0)
