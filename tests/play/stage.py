"""Plays our programs as a player would. A scene is a file NAME_scene.py beside this one, and a test of ctest:

    with Stage() as stage:
        game = stage.game(stage.town())
        game.wait_for_mode(DRIVING)
        standing = game.look("standing")
        with game.holding("Up"):
            game.wait_for_change("the car drives", standing, percent=10)

Run one by hand as `python3 tests/play/NAME_scene.py [BUILD_FOLDER]`. A scene waits for what it expects, never for
seconds to pass. Its pictures, the programs' output and the players' folders stay in BUILD_FOLDER/scenes/NAME.
"""
import contextlib
import operator
import os
import pathlib
import re
import shutil
import signal
import struct
import subprocess
import sys
import time
import zlib

PATIENCE = 120  # seconds: only a failing scene uses them up, however busy the machine is
SKIPPED = 77
INTRO, MAIN_MENU, DRIVING, NETWORK_MENU, FACTORY, GARAGE, STATION_MENU, TEST_DRIVE = 3, 4, 6, 17, 21, 22, 23, 28


def expect(what, holds):
    if not holds:
        raise AssertionError(what)
    print("ok  ", what, flush=True)


class Picture:
    """Pixels as 0xRRGGBB. An area is (left, top, width, height)."""

    def __init__(self, width, height, data):
        self.width, self.height, self.data = width, height, data

    @property
    def pixels(self):
        return memoryview(self.data).cast("I")

    def at(self, x, y):
        return self.pixels[y * self.width + x]

    def part(self, area):
        if not area:
            return self
        left, top, width, height = area
        rows = (4 * ((top + y) * self.width + left) for y in range(height))
        return Picture(width, height, b"".join(self.data[row:row + 4 * width] for row in rows))

    def colors(self, area=None):
        return len(set(self.part(area).pixels))

    def count(self, matches, area=None):
        """The pixels for which matches(red, green, blue) holds."""
        pixels = self.part(area).pixels
        wanted = {color for color in set(pixels) if matches(color >> 16, color >> 8 & 255, color & 255)}
        return sum(map(wanted.__contains__, pixels))

    def change(self, other, area=None):
        """The pixels that differ, in percent."""
        ours, theirs = self.part(area).pixels, other.part(area).pixels
        return 100 * sum(map(operator.ne, ours, theirs)) / len(ours)

    def save(self, file):
        rgb = bytearray(3 * self.width * self.height)
        for channel in range(3):
            rgb[channel::3] = self.data[2 - channel::4]
        rows = b"".join(b"\0" + rgb[at:at + 3 * self.width] for at in range(0, len(rgb), 3 * self.width))
        chunks = (b"IHDR" + struct.pack(">IIBBBBB", self.width, self.height, 8, 2, 0, 0, 0),
                  b"IDAT" + zlib.compress(rows, 1), b"IEND")
        file.write_bytes(b"\x89PNG\r\n\x1a\n" + b"".join(
            struct.pack(">I", len(chunk) - 4) + chunk + struct.pack(">I", zlib.crc32(chunk)) for chunk in chunks))


class Desk:
    """One player's place: a display with a window manager, and a folder for his files."""

    def __init__(self, stage, name, size):
        self.stage, self.name, self.launcher = stage, name, stage.launcher
        self.home = stage.folder / name
        self.frame_buffer = stage.folder / f".{name}" / "Xvfb_screen0"
        self.home.mkdir()
        self.frame_buffer.parent.mkdir()
        server = stage.spawn(["Xvfb", "-displayfd", "1", "-noreset", "-nocursor",
                              "-screen", "0", "%dx%dx24" % size, "-fbdir",
                              self.frame_buffer.parent], stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)
        self.environment = dict(os.environ, DISPLAY=":" + server.stdout.readline().decode().strip(), LANG="C.UTF-8",
                                HOME=str(self.home), TARMAVOX_HOME=str(self.home), TARMAVOX_DEBUG="1",
                                TARMAVOX_SEED="1", ALSOFT_DRIVERS="null", CUPS_SERVER="/no/printers",
                                XDG_RUNTIME_DIR=str(self.frame_buffer.parent),
                                TZ=f"NOON{time.gmtime().tm_hour - 12}")  # cities go by the time of day
        self.environment.pop("WAYLAND_DISPLAY", None)
        manager = stage.spawn(["openbox", "--sm-disable", "--startup", "echo ready"], env=self.environment,
                              stdout=subprocess.PIPE, stderr=subprocess.DEVNULL)
        manager.stdout.readline()

    def run(self, *command):
        return subprocess.run([str(word) for word in command], env=self.environment, text=True,
                              capture_output=True).stdout

    def screen(self):
        dump = self.frame_buffer.read_bytes()
        header = struct.unpack_from(">25I", dump)
        width, height = header[4:6]
        data = bytearray(dump[header[0] + 12 * header[19]:][:4 * width * height])
        data[3::4] = bytes(width * height)
        return Picture(width, height, data)

    def start(self, program, *arguments, **environment):
        """Any program of the build folder; comes back when it has a window."""
        return Program(self, program, arguments, environment)

    def game(self, *arguments, **environment):
        """The game in a window, with its console. Nobody watches the intro to its end."""
        game = self.start("tarmavox", "-w", "-d", *arguments, **environment)
        game.wait_for_line(f"^Entering mode {INTRO}$")
        game.press("space")
        return game


class Program:
    """A running program. Places count from the corner of the window that it has been told to `follow`."""

    def __init__(self, desk, name, arguments, environment):
        stage = desk.stage
        self.desk, self.home, self.read_up_to = desk, desk.home, 0
        self.answer = None
        self.log = stage.folder / f"{len(stage.programs) + 1}-{name}.txt"
        with self.log.open("wb") as log:
            self.process = stage.spawn([*desk.launcher, stage.build / name, *arguments], stdin=subprocess.PIPE,
                                       stdout=log, stderr=log, env=dict(desk.environment, **environment))
        stage.programs.append(self)
        self.follow()

    # --- Waiting ---

    def wait(self, what, condition):
        """Until the condition gives something, which is handed on."""
        deadline = time.monotonic() + PATIENCE
        while True:
            ended = self.process.poll() is not None
            result = condition()
            if result or ended or time.monotonic() > deadline:
                expect(what, result)
                return result
            time.sleep(0.1)

    def output(self):
        return self.log.read_text(errors="replace")

    def wait_for_line(self, pattern):
        """A line after the one that was last waited for; gives the match."""
        search = re.compile(pattern, re.M).search
        match = self.wait(pattern, lambda: search(self.output().rpartition("\n")[0], self.read_up_to))
        self.read_up_to = match.end()
        return match

    def wait_for_mode(self, mode):
        """Until the game has faded a mode's screen in, and listens."""
        self.wait_for_line(f"^Showing mode {mode}$")

    def wait_for_field(self):
        """Until the game has drawn a new text field, it drops what is typed."""
        self.wait_for_line("^A field takes text$")

    def wait_for_picture(self, what, condition):
        picture = self.wait(what, lambda: condition(seen := self.look()) and seen)
        picture.save(self.desk.stage.picture_file(what))
        return picture

    def wait_for_change(self, what, before, percent=1, area=None):
        return self.wait_for_picture(what, lambda now: now.change(before, area) > percent)

    def wait_for_same(self, what, before, percent=0, area=None):
        return self.wait_for_picture(what, lambda now: now.change(before, area) <= percent)

    def wait_for_rest(self, what, percent=0, area=None):
        """Until the picture has stayed as it is for five looks."""
        looks = []

        def rests(now):
            looks.append(now)
            return len(looks) >= 5 and all(now.change(look, area) <= percent for look in looks[-5:-1])
        return self.wait_for_picture(what, rests)

    def wait_for_end(self):
        return self.process.wait(PATIENCE)

    # --- Seeing ---

    def follow(self, title=""):
        """Waits until a window with such a title has the keyboard."""
        def find():
            window = self.desk.run("xdotool", "getactivewindow").strip()
            facts = self.desk.run("xwininfo", "-id", window) if window else ""
            return "IsViewable" in facts and re.search(f'Window id: .* ".*{title}', facts) and facts
        facts = self.wait(f"a window {title}", find)
        self.area = tuple(int(re.search(name + r": *(-?\d+)", facts)[1])
                          for name in ("Absolute upper-left X", "Absolute upper-left Y", "Width", "Height"))

    def look(self, name=None):
        """The window's picture. With a name it is kept."""
        picture = self.desk.screen().part(self.area)
        if name:
            picture.save(self.desk.stage.picture_file(name))
        return picture

    # --- Doing ---

    def press(self, *keys):
        for key in keys:
            self.hammer(key)

    def hammer(self, *keys):
        """Without looking what has come of the first."""
        if keys[0] in ("Return", "Escape", "F1"):
            self.look_first(keys[0])
        self.desk.run("xdotool", "key", "--delay", 60, *keys)

    def look_first(self, strike):
        """The same answer, given again at once, would be taken for a double strike."""
        if strike == self.answer:
            time.sleep(0.7)
        self.answer = strike

    def type(self, text):
        self.desk.run("xdotool", "type", "--delay", 30, "--", text)

    def enter(self, text):
        self.wait_for_field()
        self.type(text)
        self.press("Return")

    def cheat(self, words):
        self.press("ctrl+alt+x")
        self.wait_for_line("^Paused$")
        self.enter(words)

    @contextlib.contextmanager
    def holding(self, *keys):
        self.desk.run("xdotool", "keydown", *keys)
        yield
        self.desk.run("xdotool", "keyup", *keys)

    def creep(self):
        """A few feet forward, and to a stop."""
        self.desk.run("xdotool", "keydown", "Up", "sleep", 0.4, "keyup", "Up",
                      "keydown", "Down", "sleep", 0.4, "keyup", "Down")

    def point(self, x, y):
        self.desk.run("xdotool", "mousemove", self.area[0] + x, self.area[1] + y)

    def click(self, x, y, button=1, times=1):
        self.look_first((x, y))
        self.point(x, y)
        self.desk.run("xdotool", "click", "--repeat", times, "--delay", 50, button)

    def drag(self, first, *places, button=1):
        self.point(*first)
        self.desk.run("xdotool", "mousedown", button)
        for place in places:
            self.point(*place)
        self.desk.run("xdotool", "mouseup", button)

    def choose_drive(self, level=0):
        """From the main menu into the first city of the list."""
        self.press("Home", "Down", "Down", "Return", "Return")
        self.wait_for_line("^Entering mode 26$")
        self.wait_for_mode(MAIN_MENU)
        self.press(*["Down"] * level, "Return")
        self.wait_for_mode(GARAGE)
        self.press("Escape")
        self.wait_for_mode(DRIVING)

    def command(self, line):
        """A line for the game's console."""
        self.process.stdin.write(line.encode() + b"\n")
        self.process.stdin.flush()

    def end(self, by=signal.SIGINT):
        """Ctrl+C, or another signal; gives the exit code."""
        self.process.send_signal(by)
        return self.wait_for_end()


class Stage:
    """All that a scene has started ends with it. With `network`, its programs share a loopback and nothing else.
    A scene with several stages names each as an `act`."""

    def __init__(self, network=False, act=""):
        root = pathlib.Path(__file__).resolve().parents[2]
        self.build = pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else root / "build/release").resolve()
        self.folder = self.build / "scenes" / pathlib.Path(sys.argv[0]).stem.removesuffix("_scene") / act
        shutil.rmtree(self.folder, ignore_errors=True)
        self.folder.mkdir(parents=True)
        self.processes, self.programs, self.desks, self.pictures = [], [], {}, 0
        self.launcher = self.make_network() if network else []
        signal.signal(signal.SIGTERM, lambda *_: sys.exit(1))

    def make_network(self):
        holder = self.spawn(["unshare", "-rn", "sh", "-c", "PATH=$PATH:/sbin ip link set lo up && echo up && exec cat"],
                            stdin=subprocess.PIPE, stdout=subprocess.PIPE)
        if not holder.stdout.readline():
            print("No network namespace can be made here: this scene doesn't run.")
            sys.exit(SKIPPED)
        return ["nsenter", "--preserve-credentials", "-U", "-n", "-t", holder.pid]

    def spawn(self, command, **options):
        self.processes.append(subprocess.Popen([str(word) for word in command], start_new_session=True, **options))
        return self.processes[-1]

    def picture_file(self, name):
        self.pictures += 1
        return self.folder / f"{self.pictures:02}-{re.sub('[^a-z0-9]+', '-', name.lower())}.png"

    def desk(self, name="player", size=(1024, 768)):
        if name not in self.desks:
            self.desks[name] = Desk(self, name, size)
        return self.desks[name]

    def game(self, *arguments, **environment):
        return self.desk().game(*arguments, **environment)

    def town(self, file="town.pvx", kind="sample"):
        """Writes one of the tests' cities (sample, town, tiles, ring, garages, hangar, railway, flat), and gives its path."""
        path = self.folder / file
        path.parent.mkdir(parents=True, exist_ok=True)
        subprocess.run([self.build / "make_city", path, kind], check=True)
        return path

    def __enter__(self):
        return self

    def __exit__(self, failure, *_):
        if failure:
            for desk in self.desks.values():
                desk.screen().save(self.picture_file("failure " + desk.name))
            for program in self.programs:
                print(f"--- {program.log.name}, exit code {program.process.poll()}", *program.output().split("\n")[-15:],
                      sep="\n")
            print("The pictures are in", self.folder)
        displays = [process for process in self.processes if process.args[0] == "Xvfb"]
        for process in reversed(self.processes):
            with contextlib.suppress(ProcessLookupError):  # a display takes its socket away when it is asked kindly
                os.killpg(process.pid, signal.SIGTERM if process in displays else signal.SIGKILL)
            process.wait()
