"""The tile kit, as the scenes work it."""
from stage import *

CITY, MOVER, PAINTER = 200, 300, 400
DOZER, WATER, ZONES, ROADS, WIRES, ZOOM_IN = 1200, 1201, 1202, 1203, 1205, 1209
WIDEST_PEN = 21005
UNMARKED = 0xc0c0c0  # a page that is left out


class Kit:
    """Knows the kit's widgets by name, and its tiles by their distance from the one in the middle."""

    def __init__(self, desk, *arguments, scale=1):
        self.desk, self.scale, self.answered = desk, scale, set()
        self.program = desk.start("winkivra", *arguments, QT_SCALE_FACTOR=str(scale))
        self.program.wait_for_line("^Kit: ready$")
        self.program.wait("the frame fills the screen", self.fills_screen)

    def __getattr__(self, name):
        return getattr(self.program, name)

    def fills_screen(self):
        self.follow("(Kivra|KIVRA)")
        return self.area[2] == self.desk.screen().width

    def in_new_box(self):
        """One that has been answered may keep the keyboard for a while."""
        window = self.desk.run("xdotool", "getactivewindow")
        facts = self.desk.run("xwininfo", "-id", window.strip()) if window else ""
        width = re.search(r'"(?:Kivra|KIVRA)".*Width: (\d+).*IsViewable', facts, re.S)
        if not width or int(width[1]) == self.desk.screen().width or window in self.answered:
            return False
        self.answered.add(window)
        return True

    def shoot(self, name):
        def stands_still():
            before, self.seen = self.seen, self.desk.screen()
            return before and self.seen.change(before, self.area) < 2
        self.seen = None
        self.wait(name, stands_still)
        self.seen.save(self.desk.stage.picture_file(name))

    def dialog(self, title, picture=None):
        self.follow(title)
        if picture:
            self.shoot(picture)

    def back(self):
        self.wait("the frame has the keyboard", self.fills_screen)

    def message(self, text, key, picture=None):
        self.wait_for_line("^Message: " + text)
        self.wait("a new box has the keyboard", self.in_new_box)
        if picture:
            self.shoot(picture)
        self.press(key)

    def file(self, title, name, picture=None):
        self.dialog(title, picture)
        self.press("ctrl+a")
        self.type(name)
        self.press("Return")

    def show(self, window):
        self.press("alt+w", str(window // 100 - 1))
        self.wait_for_line(f"^Window: {window}$")

    def place(self, name):
        return [self.scale * int(n) for n in re.findall(f"^Place of {name}: (.*)$", self.output(), re.M)[-1].split()]

    def middle(self, name):
        left, top, width, height = self.place(name)
        return left + width // 2, top + height // 2

    def within(self, name, x, y):
        left, top, _, _ = self.place(name)
        return left + self.scale * x, top + self.scale * y

    def tool(self, button, option=None):
        self.click(*self.middle(button))
        if option is not None:
            self.click(*self.middle(button))
            self.wait_for_line("^Options: open$")  # keys can overtake a click
            self.press(*["Down"] * (option + 1), "Return")
            self.wait_for_line("^Options: closed$")

    def tile(self, x, y):
        """At the large size, after the centre tool has put a tile's left corner in the middle."""
        left, top = self.middle("city")
        return left + 16 * (x - y) + 16, top + 8 * (x + y) - 8

    def build(self, what, *tiles, answer=None):
        self.point(*self.middle(ZOOM_IN))
        before = self.look()
        self.drag(*(self.tile(*tile) for tile in tiles))
        if answer:
            answer()
        self.wait_for_line("^Tools: done$")
        self.wait(what, lambda: self.look().change(before, self.place("city")) > .02)

    def print_city(self, name, pages, *keys, unmark=None):
        self.press("alt+p")
        self.dialog("Prints of the City")
        self.press(*keys)
        if unmark:
            self.click(*unmark)
            self.wait("a page turns grey", lambda: self.look().at(*unmark) == UNMARKED)
        self.shoot(f"printing {name}")
        self.press("Return")
        self.file("Print to File", name)
        if pages > 8:  # the others are gone too soon
            self.wait("the job runs", lambda: "Printed" in self.output()[self.read_up_to:] or
                      self.desk.run("xdotool", "getactivewindow", "getwindowname") == "Printing\n")
            self.desk.screen().save(self.desk.stage.picture_file("the printing box"))
        self.wait_for_line("^Printed$")
        expect(f"{pages} pages", re.search(rf"^Pages: +{pages}$", self.desk.run("pdfinfo", self.home / f"{name}.pdf"), re.M))
        self.back()

    def quit(self, *unsaved):
        self.press("alt+F9")
        self.message("Are you sure", "alt+y", "quitting")
        for work in unsaved:
            self.message("Do you want to save your " + work, "alt+n")
        expect("the kit ends", self.wait_for_end() == 0)
