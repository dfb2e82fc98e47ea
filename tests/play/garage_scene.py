"""A car is built in the factory, tried out and saved, bought on the lot, refitted, driven and serviced."""
from stage import *

BUY, SELL, DONE = (340, 440), (440, 440), (540, 440)  # in the shop
ARTICLES = [(150, 120), (150, 240), (150, 360)]


def open_shop(game, place):
    game.click(*place)
    game.wait_for_line("^The shop offers")


def garage(game, pattern):
    """The garage's next word on the car; gives the price of a full service and the cash."""
    return tuple(map(int, game.wait_for_line(rf"^Garage: {pattern}, service \$(\d+), cash \$(\d+)$").groups()))


def drive_into_garage(game):
    """In bursts, until the car comes to stand beyond the end of the street."""
    entered = game.output().count("Into the garage")

    def burst():
        for key in "Up", "Down":
            with game.holding(key):
                time.sleep(1.5)
            if key == "Up":  # only now: a wrench may lie in the street
                game.command("vehicle damage engine 2")
        return game.output().count("Into the garage") > entered
    game.wait("the car stops in a garage", burst)


with Stage() as stage:
    stage.town(stage.desk().home / "cities/a town.pvx", "garages")
    game = stage.game()
    game.wait_for_mode(MAIN_MENU)
    game.press("Home", "Down", "Down", "Down", "Down", "Return")
    game.wait_for_mode(FACTORY)
    game.look("factory")

    # A sedan at $600 with the smallest engine at $800 and offroad tires at $320.
    game.click(615, 25)
    open_shop(game, (300, 48))
    game.click(*BUY)
    game.look("engines")
    game.click(*DONE)
    open_shop(game, (300, 32))
    game.click(*ARTICLES[1])
    game.click(*BUY)
    game.press("Escape")
    game.click(155, 190)
    plate = game.wait_for_line(r'^Factory: (\d[A-Z]{3}\d{3}) in ".+\.bmp", \$1720$')[1]
    built = game.look("built and painted")

    game.click(70, 190)
    game.press("Return")
    game.wait_for_mode(TEST_DRIVE)
    game.command("vehicle stuff")
    game.wait_for_line("Tires = Offroad tires$")
    game.look("test drive")
    game.press("Escape")
    game.wait_for_mode(FACTORY)
    game.wait_for_same("the factory has waited", built, area=(230, 0, 410, 480))

    game.click(60, 252)
    game.press("Return", "Escape")
    game.wait_for_mode(MAIN_MENU)
    expect("the car is delivered", (game.home / f"games/new cars/{plate}.car").exists())

    game.press("Home", "Down", "Down", "Return", "Return")
    game.wait_for_line("^Entering mode 26$")
    game.wait_for_mode(MAIN_MENU)
    with game.holding("Return"):
        expect("a Sunday driver is rich", garage(game, "Player3 with .*") == (0, 100000))
        game.wait_for_mode(GARAGE)
        first = game.look("garage")
        game.wait_for_change("the car turns", first, 15, (40, 50, 180, 80))

    # Plates that begin with a digit come first, behind the player's five cars.
    game.click(100, 32)
    game.wait_for_line("^Car lot: Corvane 1, owned")
    game.press(*["Down"] * 5)
    game.wait_for_line(rf"^Car lot: {plate}, for sale, \$1720$")
    lot = game.look("car lot")
    game.click(455, 385)
    game.wait_for_change("a plate is asked for", lot, 50, (360, 150, 150, 150))
    game.enter("MINE")
    game.wait_for_line("^Car lot: MINE, owned")
    game.click(555, 420)
    expect("the car is paid", garage(game, "MINE with Single Bore Horizontal and 0 weapons") == (0, 98280))

    open_shop(game, (531, 150))
    game.click(*ARTICLES[2])
    game.click(*BUY)
    game.press("Return", "Escape")
    expect("the old engine is traded in", garage(game, "MINE with Injected .*") == (0, 98280 + 800 - 4500))
    open_shop(game, (519, 104))
    game.click(*BUY)
    game.look("weapons")
    game.click(*DONE)
    refill, cash = garage(game, "MINE with Injected .* and 1 weapons")
    expect("a weapon comes without ammunition", refill > 0 and cash < 94580)

    game.press("Escape")
    game.wait_for_mode(DRIVING)
    game.command("vehicle stuff")
    game.wait_for_line("Engine = Injected Double Bore Horizontal$")
    drive_into_garage(game)
    tile, heading = game.wait_for_line(r"^Into the garage at (\d+, \d+), heading (\d+)$").groups()
    price, cash = garage(game, "MINE with Injected .* and 1 weapons")
    expect("the engine is worn", price >= 4500 * 2 // 200)
    game.wait_for_mode(GARAGE)
    game.look("back in the garage")
    game.click(500, 404)
    expect("the service is paid", garage(game, "MINE .*") == (0, cash - price))

    game.click(570, 440)
    game.wait_for_line(f"^Out of the garage at {tile}, heading {(int(heading) + 1800) % 3600}, 0 feet from its middle$")
    game.wait_for_mode(DRIVING)
    game.look("out again")
    game.command("vehicle stuff")
    game.wait_for_line(r"with [1-9]\d* charges$")
    game.press("Escape", "Home", "Down", "Down", "Down", "Return", "Return")
    game.wait_for_mode(MAIN_MENU)
    expect("the game ends in order", game.end() == 0)
