"""A small town is built in the tile kit with mouse and keys, repainted, saved, printed, and driven in."""
import itertools

from kit import *


def shows_paint(picture, area):
    """The light blue that the building is painted with."""
    return picture.count(lambda red, green, blue: red < 140 and green > 200 and blue > 240, area) > 100


def is_grey(red, green, blue):
    """As the face of a dialog."""
    return red == green == blue > 200


def watch_the_start(desk):
    """Splash and meter are gone in a moment, unless the kit finds its pictures cut short and stops to say so."""
    pictures = (desk.stage.build / "data/kit/tiles.db").read_bytes()
    (desk.home / "kit").mkdir()
    (desk.home / "kit/tiles.db").write_bytes(pictures[:len(pictures) // 3])
    kit = desk.start("winkivra")
    kit.wait_for_line("^Message: .*tiles.db$")
    kit.follow("File Error On")
    box, screen = kit.area, desk.screen()
    kit.area = (0, 0, screen.width, screen.height)
    kit.wait_for_picture("the report lies over the splash", lambda now: now.count(is_grey, box) > box[2] * box[3] / 2)
    desk.run("xdotool", "getactivewindow", "windowmove", 0, screen.height - 2 * box[3])
    kit.wait_for_picture("splash and meter", lambda now: now.count(is_grey, box) < box[2] * box[3] / 2 and
                         now.colors(box) > 20 and now.colors((0, 0, screen.width, 100)) > 20)
    kit.press("Return")
    kit.wait_for_line("^Kit: ready$")
    kit.end(signal.SIGTERM)
    (desk.home / "kit/tiles.db").unlink()


with Stage() as stage:
    desk = stage.desk(size=(1280, 900))
    watch_the_start(desk)
    kit = Kit(desk)
    kit.shoot("at the start")

    kit.show(CITY)
    kit.click(*kit.middle("city"))
    kit.wait_for_line("^Tools: done$")
    kit.tool(ZOOM_IN)
    kit.tool(ZOOM_IN)
    kit.tool(DOZER, 2)
    for _ in range(3):
        kit.build("a hill", (-12, -12))
    kit.tool(WATER, 0)
    for x, y in itertools.product(range(2, 7), range(-3, 4)):  # a busy machine leaves out moves of a drag
        kit.click(*kit.tile(x, y))
        kit.wait_for_line("^Tools: done$")
    kit.tool(ROADS)
    kit.build("a street", (-8, -7), (-8, 12))
    kit.build("a cross street", (-14, 7), (12, 7))

    def choose_bridge():
        kit.dialog("Select Bridge", "bridges")
        kit.press("Tab", "space")
        kit.back()
    kit.build("a street with a bridge", (-8, 0), (4, 0), answer=choose_bridge)
    kit.click(*kit.tile(4, 3))
    kit.message("Engineers Report", "Return", "a second bridge is refused")
    kit.wait_for_line("^Tools: done$")
    kit.back()
    kit.build("the street behind the bridge", (7, 0), (12, 0))
    kit.build("and round the corner", (12, 0), (12, 7))
    kit.tool(ZONES, 3)
    kit.build("a zone", (-7, -6), (-2, -1))
    kit.tool(WATER, 2)
    kit.build("trees", *((x, -5) for x in range(1, 9)))
    kit.tool(WIRES)
    kit.build("a power line", (-9, -6), (-9, 5))
    kit.click(*kit.within("objects", 32, 32))
    kit.build("the first object", (-6, 2))
    kit.click(*kit.within("objects", 7 * 64 + 32, 32))
    kit.build("a row of houses", *((x, 9) for x in range(-5, 10)))
    kit.point(*kit.tile(-2, 4))
    kit.shoot("the town")
    left, top = kit.tile(-6, 2)
    lot, street = (left - 48, top - 80, 96, 104), (*kit.tile(-14, 8), 32, 32)
    kit.point(*kit.middle(ZOOM_IN))
    town = kit.wait_for_rest("the lot", 2, lot)

    kit.press("alt+f", "a", "Down", "Return")
    kit.file("Save Working", "plain", "saving a set")
    kit.message("Object Set saved as", "Return")
    kit.back()
    kit.show(PAINTER)
    kit.tool(WIDEST_PEN)
    kit.click(*kit.within("colors", 60, 110))
    left, top = kit.middle("pane")
    kit.drag(*((left - 60 + 8 * step, top + 150 + 4 * step) for step in range(16)))
    kit.wait_for_picture("the painter", lambda now: shows_paint(now, (left + 30, top + 190, 40, 30)))
    for keys, title in ((("alt+o", "Return"), "Grid Settings"), (("alt+e", "Up", "Up", "Return"), "Rename Object"),
                        (("alt+h", "a"), "About KIVRA"), (("F1",), "KIVRA Help"),
                        (("alt+f", "Up", "Up", "Up", "Return"), "Print Setup")):
        kit.press(*keys)
        kit.dialog(title, title)
        kit.press("Escape")
        kit.back()
    kit.press("alt+f", *["Down"] * 4, "Return")
    kit.file("Export", "object")
    kit.back()
    kit.show(CITY)
    painted = kit.wait_for_picture("the repainted building stands in the city",
                                   lambda now: now.change(town, street) == 0 and shows_paint(now, lot))

    kit.press("alt+f", "a", "Down", "Return")
    kit.file("Save Working", "painted")
    kit.message("Object Set saved as", "Return")
    kit.back()
    kit.press("alt+f", "l", "Down", "Return")
    kit.file("Load Source", "plain.kif")
    kit.back()
    kit.show(MOVER)
    kit.click(*kit.within("source", 35, 35))
    kit.drag(kit.within("source", 35, 35), kit.middle("source"), kit.middle("working"), kit.within("working", 35, 35))
    kit.dialog("Confirm Object Copy", "the mover")
    kit.press("Return")
    kit.back()
    kit.show(CITY)
    kit.wait_for_same("the object from the second set has taken its place", town, 0, lot)

    kit.press("alt+f", "s", "Return")
    kit.wait("the city's name is asked for", kit.in_new_box)
    kit.type("Alder Lake")
    kit.shoot("a new city")
    kit.press("Return")
    kit.file("Save City", "alderlake")
    kit.message("Game Saved As: .*/cities/alderlake.pvx", "Return", "saved")
    kit.back()
    kit.press("alt+e")
    kit.file("Export", "city")
    kit.back()
    kit.print_city("two", 2, "space")
    kit.print_city("eight", 8, "Right")
    kit.print_city("all", 28, "Right", "Right")
    kit.print_city("one", 1, "space", unmark=(450, 100))
    for name in "object", "city":
        expect(f"the {name} was exported", (kit.home / f"{name}.bmp").read_bytes().startswith(b"BM"))
    kit.press("alt+o", "Return")
    kit.quit("Object Set")
    expect("the preferences are kept", "CycleColors=0" in (kit.home / "winkivra.ini").read_text())

    kit = Kit(desk, kit.home / "kit/painted.kif")
    kit.show(CITY)
    kit.click(*kit.middle("city"))
    kit.wait_for_line("^Tools: done$")
    kit.press("alt+f", "l", "Return")
    kit.message("Do you want to save your City", "alt+n")
    kit.file("Load City", "alderlake.pvx", "loading a city")
    kit.back()
    kit.wait_for_rest("the city is there again")
    kit.click(*kit.middle("city"))
    kit.wait_for_line("^Tools: done$")
    kit.tool(ZOOM_IN)
    kit.tool(ZOOM_IN)
    kit.wait_for_same("city and set come back", painted, 0, lot)
    kit.quit("City")
    expect("and so do the preferences", "CycleColors=0" in (kit.home / "winkivra.ini").read_text())

    large = Kit(stage.desk("large", (2560, 1600)), stage.build / "data/cities/fivebars.pvx", scale=2)
    for window in PAINTER, MOVER, CITY:
        large.show(window)
        large.shoot(f"window {window} at twice the size")
    large.end(signal.SIGTERM)

    first_shipped = min(city.name for city in (stage.build / "data/cities").glob("*.pvx"))
    expect("the town comes first in the game's list", "alderlake.pvx" < first_shipped)
    game = desk.game()
    game.wait_for_mode(MAIN_MENU)
    main_menu = game.look()
    game.choose_drive()  # in the first of the list
    standing = game.wait_for_change("in the town", main_menu, 50)
    with game.holding("Up"):
        game.wait_for_change("the car drives through it", standing, 10)
