"""Peers that mean harm do it to a running game, over TCP and over the menus' service: nobody else is hurt by it."""
from network_game import *

DEEDS = "models", "heap", "packs", "chat", "names", "files", "looks", "hits", "explosions", "sounds", "deaths"
PLACES_TAKEN = {"tcp": ["silence"], "service": ["knocks", "hellos"]}


def megabytes(game):
    status = pathlib.Path(f"/proc/{game.process.pid}/status").read_text()
    return int(re.search(r"^VmRSS:\s*(\d+)", status, re.M)[1]) / 1024


def misbehave(stage, transport, deed):
    """Each from an address of his own: whoever comes too often has to wait."""
    address = f"10.0.1.{len(stage.processes)}"
    subprocess.run([str(word) for word in [*stage.launcher, "ip", "address", "add", address, "dev", "lo"]], check=True,
                   env={"PATH": os.environ["PATH"] + ":/sbin"})
    with (stage.folder / f"{deed}.txt").open("wb") as log:
        return stage.spawn([*stage.launcher, stage.build / "hostile_peer", transport, deed, address], stdout=log,
                           env=dict(os.environ, TARMAVOX_OFFLINE="1"))


def endure(stage, transport, host, guest, join_again):
    before = {game: megabytes(game) for game in (host, guest)}
    for deed in DEEDS:
        peer = misbehave(stage, transport, deed)
        host.wait(f"{deed} by a third player", lambda: "joined as" in (stage.folder / f"{deed}.txt").read_text())
        for _ in range(2):
            place = own(guest)
            with guest.holding("Up"):
                host.wait("the guest drives on", lambda: abs(other(host).z - place.z) > 10)
            with guest.holding("Down"):
                guest.wait("and stops", lambda: own(guest) == own(guest))
        os.killpg(peer.pid, signal.SIGKILL)
        host.wait("he is gone", lambda: len(ask(host).players) == 2)
    for game, used in before.items():
        expect("the memory stays as it was", megabytes(game) < used + 100)

    for deed in PLACES_TAKEN[transport]:
        misbehave(stage, transport, deed)
    guest.end(signal.SIGKILL)
    host.wait("the guest has gone", lambda: len(ask(host).players) == 1)
    drive_out(join_again())
    expect("there is a place for him", len(ask(host).players) == 2)


with Stage(network=True, act="tcp") as stage:
    city = stage.town("street.pvx", "street")

    def start(name):
        game = stage.desk(name).game(city)
        game.wait_for_mode(DRIVING)
        return game

    def join_from_console():
        guest = start("guest")
        guest.command("server guest 127.0.0.1")
        return guest

    host = start("host")
    host.command("server host")
    host.wait_for_line("^Host Mode$")
    guest = join_from_console()
    fetch_city(guest)
    drive_out(guest)
    endure(stage, "tcp", host, guest, join_from_console)

with Stage(network=True, act="service") as stage:
    host = host_game(stage)
    guest = join(stage.desk("guest"), "")
    fetch_city(guest)
    drive_out(guest)
    endure(stage, "service", host, guest, lambda: join(stage.desk("guest"), "localhost"))
