"""A network game through the menus, with keys alone. The guest lacks the city."""
from network_game import *


def open_network_menu(desk):
    game = desk.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Down", "Down", "Down", "Return")
    game.wait_for_mode(NETWORK_MENU)
    return game


def find_games(desk, address):
    guest = open_network_menu(desk)
    open_prompt(guest, "What is your name", "Home", "Return")
    guest.type("Ann")
    guest.press("Return")
    guest.wait_for_mode(CONNECTION_MENU)
    guest.look("providers")
    open_prompt(guest, "Host's address", "Return")
    guest.type(address)
    guest.look("address")
    guest.press("Return")
    guest.wait_for_mode(SESSION_LIST)
    guest.look("games found")
    return guest


def join(desk, address):
    guest = find_games(desk, address)
    guest.press("Return")
    return guest


with Stage(network=True) as stage:
    stage.town(stage.desk("host").home / "cities/a street.pvx", "street")
    host = open_network_menu(stage.desk("host"))
    host.press("Home", "Down", "Return")
    host.wait_for_mode(HOST_MENU)
    menu = host.look()
    host.press("Return")
    host.wait_for_change("the cities are listed", menu, 10)
    host.press("Return")
    host.wait_for_line("^Entering mode 26$")
    host.wait_for_mode(HOST_MENU)
    host.press("Up", "BackSpace")
    host.type("10")
    host.press("Up", *["BackSpace"] * 3)
    host.type("750")
    host.look("options")
    host.press("Return")
    drive_out(host)

    guest = find_games(stage.desk("guest"), "")
    games = guest.look()
    host.process.send_signal(signal.SIGSTOP)
    guest.press("Return")
    guest.wait_for_change("the host is asked", games, 10)
    guest.press("Escape")
    guest.wait_for_same("nobody has to wait for his answer", games)
    host.process.send_signal(signal.SIGCONT)
    guest.press("Return", "Return")
    fetch_city(guest)
    guest.wait_for_line("^Entering mode 26$")
    guest.press("Escape")
    guest.wait_for_line("^Standalone Mode$")
    guest.wait_for_same("nor for his city", games)
    guest.press("Return")
    drive_out(guest)
    play_a_round(host, guest, bounty=750)
    lose_each_other(host, guest, lambda: join(stage.desk("guest"), "localhost"))
