"""A network game over TCP, begun from the console of two running drives."""
from network_game import *


def start_armed(desk, city):
    game = desk.game(city)
    game.wait_for_mode(DRIVING)
    game.cheat("plumtart plumtart")
    game.wait_for_line("^Filling up ammo pool$")
    return game


def join(desk, city):
    guest = start_armed(desk, city)
    guest.command("server guest 127.0.0.1")
    return guest


with Stage(network=True) as stage:
    host = start_armed(stage.desk("host"), stage.town("street.pvx", "street"))
    host.command("server host")
    host.wait_for_line("^Host Mode$")

    elsewhere = stage.town()
    guest = join(stage.desk("guest"), elsewhere)
    fetch_city(guest)
    drive_out(guest)
    play_a_round(host, guest, bounty=0)
    lose_each_other(host, guest, lambda: join(stage.desk("guest"), elsewhere))
