"""The train of a saved game goes round its ring, past the standing car, and comes again."""
from saved_games import *
from stage import *

CROSSING = (200, 170, 240, 70)


def is_train(red, green, blue):
    return red > 120 and red > 1.6 * green and red > 1.6 * blue


def shows_train(picture):
    return picture.count(is_train, CROSSING) > 600


with Stage() as stage:
    game = stage.game(save_game(stage.town(kind="railway"), "ring", trains=[train(62, 64)]))
    game.wait_for_mode(DRIVING)
    game.wait_for_picture("the train passes", shows_train)
    game.wait_for_picture("it has gone by", lambda now: now.count(is_train, CROSSING) < 100)
    game.wait_for_picture("it comes round again", shows_train)
    expect("the game ends well", game.end() == 0)
