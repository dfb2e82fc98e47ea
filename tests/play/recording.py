"""What a player hears. The sound library writes it into a file in place of a sound card, as fast as it is heard."""
import array
import math
import operator
import wave

RATE, FRAME_BYTES, FULL = 44100, 4, 32768


def decibels(size):
    return 20 * math.log10(max(size, 0.01) / FULL)


def level_of(samples):
    return decibels(math.sqrt(sum(map(operator.mul, samples, samples)) / max(len(samples), 1)))


class Stretch:
    """Levels are decibels below full scale."""

    def __init__(self, samples):
        self.samples = samples

    def peak(self):
        return decibels(max(max(self.samples), -min(self.samples)))

    def clipped(self):
        """How often a side stays at full scale. A limiter only touches it."""
        sides = zip(*(self.samples[2 * later:] for later in range(4)))
        return sum(min(map(abs, few)) >= FULL - 1 for few in sides)

    def level(self):
        return level_of(self.samples)

    def marked_level(self):
        """Of a sound that went through `mark`."""
        return level_of(list(map(operator.sub, self.samples[0::2], self.samples[1::2]))) - 6

    def unmarked_level(self):
        """Of all else."""
        return level_of(list(map(operator.add, self.samples[0::2], self.samples[1::2]))) - 6


class Recording:
    """Start a program with its `environment`. Times are seconds of the recording."""

    def __init__(self, file):
        self.file, settings = file, file.with_suffix(".conf")
        settings.write_text(f"[general]\nchannels=stereo\nsample-type=int16\nfrequency={RATE}\n[wave]\nfile={file}\n")
        self.environment = {"ALSOFT_DRIVERS": "wave", "ALSOFT_CONF": str(settings)}

    def now(self):
        return self.file.stat().st_size / FRAME_BYTES / RATE

    def between(self, begin, end):
        with self.file.open("rb") as file:
            file.seek(int(begin * RATE) * FRAME_BYTES)  # the header is a whole number of frames long
            data = file.read(int((end - begin) * RATE) * FRAME_BYTES)
        return Stretch(array.array("h", data[:len(data) // FRAME_BYTES * FRAME_BYTES]))

    def last(self, seconds):
        now = self.now()
        return self.between(now - seconds, now)


def mark(sound, copy):
    """Copies a sound with its right side upside down, which tells it from all else in a recording."""
    with wave.open(str(sound)) as mono:
        rate, samples = mono.getframerate(), array.array("h", mono.readframes(mono.getnframes()))
    copy.parent.mkdir(parents=True, exist_ok=True)
    with wave.open(str(copy), "wb") as stereo:
        stereo.setparams((2, 2, rate, 0, "NONE", ""))
        stereo.writeframes(array.array("h", (side for sample in samples for side in (sample, -sample))))
