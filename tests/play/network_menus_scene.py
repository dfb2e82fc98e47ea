"""A network game through the menus, with keys alone. The guest lacks the city."""
from network_game import *


with Stage(network=True) as stage:
    host = host_game(stage)
    guest = find_games(stage.desk("guest"), "")
    games = guest.look()
    host.process.send_signal(signal.SIGSTOP)
    guest.press("Return")
    guest.wait_for_change("the host is asked", games, 10)
    guest.press("Escape")
    guest.wait_for_same("nobody has to wait for his answer", games)
    host.process.send_signal(signal.SIGCONT)
    guest.hammer("Return", "Return")
    fetch_city(guest)
    guest.wait_for_line("^Entering mode 26$")
    guest.press("Escape")
    guest.wait_for_line("^Standalone Mode$")
    guest.wait_for_same("nor for his city", games)
    guest.press("Return")
    drive_out(guest)
    play_a_round(host, guest, bounty=750)
    lose_each_other(host, guest, lambda: join(stage.desk("guest"), "localhost"))
