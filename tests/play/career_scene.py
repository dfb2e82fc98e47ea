"""A career: an episode is won and the next one lost, and all of it is still there when the game starts again."""
from scenarios import words, write_scenario
from stage import DRIVING, GARAGE, MAIN_MENU, STATION_MENU, Stage, expect

EPISODE_END, VAN = 27, 5
PANEL, FILM, BESIDE_FILM = (160, 140, 320, 100), (110, 70, 420, 340), (0, 0, 100, 480)
ROWS = [(46, 248 + 16 * row, 198, 16) for row in range(3)]


def enter_garage(game):
    """From the television. Gives the car and the money."""
    game.press("Return")
    car, cash = game.wait_for_line(r"^Garage: (.*), service .*, cash \$(\d+)$").groups()
    game.wait_for_mode(GARAGE)
    return car, int(cash)


def drive(game):
    game.press("Escape")
    game.wait_for_mode(DRIVING)


def answer_box_and_skip_film(game):
    game.wait_for_line("^The episode is over$")
    game.look("the box")
    game.press("Return")
    game.wait_for_line(f"^Entering mode {EPISODE_END}$")
    game.wait_for_picture("a film in the middle", lambda now: now.colors(FILM) > 20 and now.colors(BESIDE_FILM) == 1)
    game.press("space")
    game.wait_for_mode(STATION_MENU)


def row_colors(game):
    """With the highlight on none of them."""
    game.press("Right", "Left")

    def white(*color):
        return min(color) > 240
    seen = game.wait_for_picture("the list", lambda now: now.count(white, (46, 248, 198, 96)) == 0)
    return [max(set(seen.part(row).pixels), key=lambda c: (c >> 16) + (c >> 8 & 255) + (c & 255)) for row in ROWS]


with Stage() as stage:
    folder = stage.desk().home / "scenarios/Doofus"
    write_scenario(folder / "a.scn", "0 Down the Road", 300, (0, 60, 38, 70), VAN)
    write_scenario(folder / "b.scn", "0 No Time", 1, (0, 0, 0, 0))
    write_scenario(folder.parent / "Movie/c.scn", "0 Nowhere", 1, (0, 0, 0, 0), city=b"nowhere.pvx")

    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    menu = game.look()
    game.press("Home", "Return")
    game.wait_for_change("the question for a name", menu)
    game.press("Return")
    game.wait_for_mode(STATION_MENU)
    television = game.look()
    game.press("Return")
    game.wait_for_mode(STATION_MENU)
    game.wait_for_change("a box says that the city is missing", television, 5)
    game.press("Return", "Right")

    van, cash = enter_garage(game)
    expect("a career begins without money", cash == 0)
    drive(game)
    with game.holding("F3"):
        game.wait_for_picture("the progress panel", lambda now: now.count(lambda *c: min(c) > 240, PANEL) > 500)
    with game.holding("Up"):
        game.wait_for_line("^Scenario won$")
    answer_box_and_skip_film(game)

    expect("the next episode is open, with the van and the award", enter_garage(game) == (van, 1234))
    drive(game)
    game.wait_for_line("^Scenario lost$")
    answer_box_and_skip_film(game)
    colors = row_colors(game)
    expect("won, lost and never played have a colour each", len(set(colors)) == 3)
    expect("the game ends well", game.end() == 0)

    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Down", "Return")
    game.wait_for_change("the list of careers", menu)
    game.press("Return")
    game.wait_for_mode(STATION_MENU)
    expect("both results are still there, on the channel that was on", row_colors(game) == colors)
    game.press("Down", "Down")
    expect("so are van and money", enter_garage(game) == (van, 1234))
    drive(game)
    answer_box_and_skip_film(game)

    game.press("Up")
    enter_garage(game)
    drive(game)
    with game.holding("Up"):
        game.wait_for_line("^Scenario won$")
    game.end()
    career = next((game.home / "games/careers").glob("*.tmv")).read_bytes()
    expect("a win counts when the game is closed before its box", b"HSAC" + words(12, 2 * 1234) in career)

    game = stage.game(next((game.home / "games/careers").glob("*.tmv")), ALSOFT_DRIVERS="none")
    game.wait_for_line("^Box: Tarmavox was unable to initialize the sound device")
    game.wait_for_mode(STATION_MENU)
    game.press("Return")
    expect("a career on the command line has its episodes and results", row_colors(game) == colors)
    game.press("Down")
    expect("and its money", enter_garage(game)[1] == 2 * 1234)
    drive(game)
