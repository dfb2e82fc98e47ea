"""The course editor, as the scenes work it."""
EDITOR = "Tarmavox Race Course Editor"
TREES = 0x196B17


class Map:
    """Mowerdale's, found by its trees, which reach every edge."""

    def __init__(self, editor):
        self.editor = editor
        seen = editor.wait_for_picture("the city", lambda now: TREES in now.pixels)
        trees = [divmod(at, seen.width) for at, color in enumerate(seen.pixels) if color == TREES]
        self.top, self.left = trees[0][0], min(x for _, x in trees)
        self.tile_side = (trees[-1][0] + 1 - self.top) / 128

    def place(self, x, y):
        return int(self.left + (x + .5) * self.tile_side), int(self.top + (y + .5) * self.tile_side)

    def wait_for(self, what, tile, color):
        return self.editor.wait_for_picture(what, lambda now: now.at(*self.place(*tile)) == color)


def fill_in(editor, key, title, text, then=EDITOR):
    editor.press(key)
    editor.follow(title)
    editor.type(text)
    editor.wait_for_rest(title, percent=1)
    editor.press("Return")
    editor.follow(then)
