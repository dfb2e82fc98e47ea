"""Three friends play over a bad line, which once is dead for ten seconds. What burns and falls at the host's does so on
all screens, and lies there for a newcomer."""
from network_game import *
from saved_games import *
from slow_link import *

STREET = (0, 0, 640, 300)


def flames(picture):
    return picture.count(lambda red, green, blue: red > 220 and 90 < green < 230 and blue < 70, STREET)


def rubble(picture):
    return picture.count(lambda red, green, blue: (red, green, blue) in ((175, 110, 99), (109, 66, 64)), STREET)


def join_from(name):
    guest = stage.desk(name).game(elsewhere)
    guest.wait_for_mode(DRIVING)
    guest.command(f"server guest {HOST}")
    fetch_city(guest)
    drive_out(guest)
    return guest


def reach(speaker, listener, word):
    speaker.command(f"server chat {word}")
    listener.wait_for_line(f"^Chat: .*{word}$")


with Stage(network=True) as stage:
    link = SlowLink(stage, loss_percent=3, host=0, ann=15, bob=100)
    elsewhere = stage.town("elsewhere.pvx")
    # Wherever on the ring a drive begins, it faces one of these houses.
    fires = [flame(x, y, east, north, seconds=75) for x, y, east, north in
             ((60, 59, 0, -24), (64, 59, 0, -24), (59, 60, 24, 0), (59, 64, 24, 0), (65, 60, -24, 0))]
    host = stage.desk("host").game(save_game(stage.town(kind="ring"), "ablaze", fires))
    host.wait_for_mode(DRIVING)
    host.command("server host")
    host.wait_for_line("^Host Mode$")

    ann = join_from("ann")
    ann.wait_for_picture("a newcomer sees the fire", lambda now: flames(now) > 500)
    link.cut()
    time.sleep(10)
    link.mend()
    reach(ann, host, "still here")
    reach(host, ann, "me too")
    ann.wait_for_picture("the houses fall for her as well", lambda now: rubble(now) > 300)
    bob = join_from("bob")
    bob.wait_for_picture("and lie there when another comes", lambda now: rubble(now) > 300)
    expect("all three play", [len(ask(game).players) for game in (host, ann, bob)] == [3, 3, 3])
