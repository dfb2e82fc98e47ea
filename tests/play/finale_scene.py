"""At the hangar of a career's last city two aliens talk about the player; then the drive goes on."""
from saved_games import *
from stage import *

with Stage() as stage:
    game = stage.game(save_game(stage.town(kind="hangar"), "career", career=(29, 10_000_000)))
    game.wait_for_line("^Alien line 1$")
    game.press("Escape")
    game.wait_for_line("^Alien line 2$")
    aliens = game.look("aliens")
    game.wait_for_line("^Alien line 9$")
    game.click(100, 400)
    game.wait_for_mode(DRIVING)
    game.wait_for_change("the drive is back", aliens, 80)
    game.press("Escape")
    game.wait_for_line("^Paused$")
    expect("the game ends in order", game.end() == 0)
