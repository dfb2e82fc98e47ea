"""The game is recorded and measured: the host is heard over engine and radio, a fight doesn't clip, and no loop
outlives its cause."""
import statistics

from recording import Recording, mark
from scenarios import rival, write_scenario
from stage import DRIVING, GARAGE, MAIN_MENU, STATION_MENU, Stage, expect

COP, HUNTER = 0, 1
SILENCE, SPEECH = -80, -30
RADIO_OFF = 443, 290


def drive(game):
    """From the television."""
    game.press("Return")
    game.wait_for_mode(GARAGE)
    game.press("Escape")
    game.wait_for_mode(DRIVING)


def cheat(game, words):
    game.cheat(words)
    game.wait_for_line("^Resumed$")


def wait_for_song(game):
    game.wait_for_line("^On the radio: .*/music/")


def listen(game, what, seconds):
    begin = heard.now()
    game.wait(what, lambda: heard.now() > begin + seconds)
    return heard.between(begin, begin + seconds)


def wait_for_level(game, what, holds):
    game.wait(what, lambda: holds(heard.last(1).level()))


def look_away(game):
    """To the desktop and back. The recording then starts again, so this comes while it is short."""
    window = game.desk.run("xdotool", "getactivewindow").strip()
    game.desk.run("xdotool", "windowminimize", window)
    times = []
    game.wait("while nobody plays, all sounds stand still",
              lambda: times.append(heard.now()) or times[-5:].count(times[-1]) == 5)
    game.desk.run("xdotool", "windowactivate", "--sync", window)
    listen(game, "and they go on", 1)


def win(game):
    """At full throttle."""
    with game.holding("Up"):
        game.wait_for_line("^Scenario won$")
        game.wait_for_line("^The episode is over$")


with Stage() as stage:
    home = stage.desk().home
    stage.town(home / "cities/town.pvx", "town")
    mark(stage.build / "data/sound/episodes/kmix3-win.wav", home / "sound/line.wav")
    write_scenario(home / "scenarios/Doofus/a.scn", "0 Down the Road", 0, (0, 60, 34, 70), city=b"town.pvx",
                   start=(40, 69), sound="line.wav")
    write_scenario(home / "scenarios/Doofus/b.scn", "0 High Noon", 0, (0, 0, 0, 0),
                   cars=[rival(HUNTER, (34, 66)), rival(HUNTER, (33, 66)), rival(COP, (37, 66))])
    heard = Recording(stage.folder / "heard.wav")
    game = stage.game(**heard.environment)
    game.wait_for_mode(MAIN_MENU)
    look_away(game)
    game.press("Home", "Return", "Return")
    game.wait_for_mode(STATION_MENU)
    game.press("Right")

    drive(game)
    wait_for_song(game)
    start = heard.now()
    win(game)
    moments = [heard.between(tenth / 10, (tenth + 1) / 10) for tenth in range(int(10 * start), int(10 * heard.now()))]
    lead = statistics.median(moment.marked_level() - moment.unmarked_level()
                             for moment in moments if moment.marked_level() > SPEECH)
    expect(f"the host is {lead:.1f} dB louder than engine and radio", lead > 3)
    game.press("Return")
    listen(game, "the film", 2)
    game.press("space")
    game.wait_for_mode(STATION_MENU)

    drive(game)
    cheat(game, "ox tenderly")
    cheat(game, "plumtart plumtart")
    for weapon, name in ("2", "missiles"), ("1", "guns"):
        game.press(weapon)
        with game.holding("space"):
            fight = listen(game, name, 4)
        print(f"     {fight.level():.1f} dB, with peaks of {fight.peak():.1f}")
    with game.holding("space"):
        listen(game, "the guns again", 0.5)
        game.press("Escape")
        game.wait_for_line("^Paused$")
    menu = game.wait_for_rest("the menu", percent=5)
    game.press("End", "Up", "Up", "Up", "Return")
    game.wait_for_change("the sound settings", menu, 20)
    game.click(*RADIO_OFF)
    game.press("Return")
    wait_for_level(game, "without the radio, a pause in a fight is silent", lambda level: level < SILENCE)
    game.press("End", "Up", "Return", "Return")
    game.wait_for_mode(STATION_MENU)

    game.press("Up")
    drive(game)
    cheat(game, "plumtart plumtart")
    listen(game, "the starter", 3)
    idle = listen(game, "the engine alone", 1).level()
    expect(f"the engine idles at {idle:.1f} dB", -33 < idle < -24)
    game.press("1")
    with game.holding("space"):
        wait_for_level(game, "the guns are heard", lambda level: level > idle + 3)
    wait_for_level(game, "and no longer than they fire", lambda level: level < idle + 1)
    game.press("s")
    win(game)
    wait_for_level(game, "behind the box at the end all is silent", lambda level: level < SILENCE)

    expect("nothing was cut off", heard.between(0.01, heard.now()).clipped() == 0)
