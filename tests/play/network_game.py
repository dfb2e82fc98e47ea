"""What the scenes of network games share: asking a program who plays, and one round of play."""
import collections
from stage import *

CONNECTION_MENU, SESSION_LIST, HOST_MENU = 18, 19, 20
OUT_OF_PLAY = 18
Player = collections.namedtuple("Player", "state x z kills")
Seen = collections.namedtuple("Seen", "players cash packages")


def ask(game):
    """The players, oneself first, the own cash without what deliveries have paid, and the packages on the roads."""
    start = len(game.output())
    game.command("server players")
    last, deadline = None, time.monotonic() + PATIENCE
    while not last:
        assert game.process.poll() is None and time.monotonic() < deadline, "the game doesn't answer"
        time.sleep(0.05)
        output = game.output()
        answer = output[start:]
        last = re.search(r"^\$(-?\d+), (\d+) packages with the sum (\d+)\n", answer, re.M)
    found = re.findall(r"^Player -?\d+, .*: state (\d+) at (-?\d+), (-?\d+), body \d+, (-?\d+) kills$", answer, re.M)
    deliveries = re.findall(r"Delivered Package Worth \$(\d+)$", output[:start + last.start()], re.M)
    return Seen([Player(*map(int, numbers)) for numbers in found], int(last[1]) - sum(map(int, deliveries)),
                (int(last[2]), int(last[3])))


def own(game):
    return ask(game).players[0]


def other(game):
    return ask(game).players[1]


def open_box(game, *keys):
    before = game.look()
    game.press(*keys)
    game.wait_for_change("a box opens", before, 25)


def open_prompt(game, question, *keys):
    game.press(*keys)
    game.wait_for_line(f"^Prompt: {question}")
    game.wait_for_field()


def drive_out(game):
    game.wait_for_mode(GARAGE)
    game.look("garage")
    game.press("Escape")
    game.wait_for_mode(DRIVING)


def fetch_city(guest, question="Cannot find the city file"):
    guest.wait_for_line(f"^Box: {question}")
    guest.press("Return")


def play_a_round(host, guest, bounty):
    """Both stand on one straight street and look the same way."""
    host.wait("both have the same packages", lambda: (here := ask(host).packages)[0] and here == ask(guest).packages)
    for mover, watcher in (host, guest), (guest, host):
        watcher.wait("a parked car is seen", lambda: other(watcher)[:3] == own(mover)[:3])

    open_prompt(guest, "Say What", "y")
    guest.type("100%s sure")
    guest.look("chat box")
    guest.press("Return")
    host.wait_for_line(" says 100%s sure$")
    host.look("chat")

    hunter, prey = sorted((host, guest), key=lambda game: own(game).z)
    hunter.wait("the other is within reach", lambda: other(hunter).z - own(hunter).z < 250 or hunter.creep())
    cash = {game: ask(game).cash for game in (hunter, prey)}
    hunter.look("the other car")
    prey.press("Escape")  # the game goes on under his menu

    # Hits push a parked car out of the guns' reach before they have worn it out, and a wrench may fall at its feet:
    # it is kept so weak that the next hit will do.
    def is_killed():
        for part in "frame", "engine":
            prey.command(f"vehicle damage {part} 100000")
        ask(prey)
        hunter.command("ammo full")
        return own(hunter).kills == 1
    with hunter.holding("space"):
        hunter.wait("the kill is counted", is_killed)
    hunter.look("kill")
    expect("and paid to the right player", ask(hunter).cash == cash[hunter] + bounty and ask(prey).cash == cash[prey])
    prey.wait("the other knows the score", lambda: other(prey).kills == 1 and own(prey).kills == 0)
    prey.press("Escape")
    prey.wait("he comes back to life", lambda: prey.press("space") or other(hunter).state < 15)

    for mover, watcher in (host, guest), (guest, host):
        before = other(watcher)
        with mover.holding("Up"):
            watcher.wait("the other car moves", lambda: abs(other(watcher).z - before.z) > 10)


def lose_each_other(host, guest, join_again):
    guest.end(signal.SIGKILL)
    host.wait_for_line(r"^Player \d+ leaves$")
    expect("the host plays on alone", len(ask(host).players) == 1)
    guest = join_again()
    drive_out(guest)
    expect("the city was kept", "Asking for the host's city" not in guest.output())
    host.wait("he is back", lambda: other(host).state != OUT_OF_PLAY)

    host.end(signal.SIGKILL)
    guest.wait_for_line("^Standalone Mode$")
    guest.wait_for_line("^Box: Connection To Network Lost$")
    guest.press("Return")
    before = own(guest)
    with guest.holding("Up"):
        guest.wait("the guest drives on", lambda: own(guest)[1:3] != before[1:3])
    expect("the game ends cleanly", guest.end() == 0)


# --- The menus, with keys alone ---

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


def host_game(stage):
    """A street that the guests lack, a bounty of 750, and room for all."""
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
    host.press("Up")  # what is typed replaces what was offered
    host.type("10")
    host.press("Up")
    host.type("750")
    host.press("Up", "Up")
    host.type("8")
    host.look("options")
    host.press("Return")
    drive_out(host)
    return host
