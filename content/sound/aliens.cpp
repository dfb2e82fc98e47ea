/*
 * Builds each clip from its number: random syllables become words, Speak reads them in one of two
 * voices, and a wavering tone is multiplied into the result before the room is added.
 */
#include "content/sound/aliens.h"

#include "content/sound/levels.h"
#include "content/sound/room.h"
#include "content/sound/speaker.h"

namespace content::sound {

std::string AlienClipName(int clip) {
    return (clip < 10 ? "al0" : "al") + std::to_string(clip) + ".wav";
}

// Invented words, in a voice that somebody seems to be playing on a saw.
Wave AlienSpeech(int clip) {
    Random luck = Dice(AlienClipName(clip));
    std::string words;
    for (int word = luck.Whole(3, 6); word > 0; --word) {
        for (int syllable = luck.Whole(1, 4); syllable > 0; --syllable)
            words += luck.Pick(
                {"glo", "rath", "zu", "vim", "plo", "nee", "dor", "wah", "clof", "oo", "thun", "bip"});
        // The count runs down, so word 1 is the last and gets the full stop.
        words += word > 1 ? " " : ".";
    }
    bool const isLeft = clip % 2 == 1;
    Wave const voice =
        Speak(words, {isLeft ? "en-us+m3" : "en-us+f4", 150, isLeft ? 5 : 95, 100, isLeft ? 0.85 : 1.2});
    int const length = static_cast<int>(voice.size());
    // This wave is the tone's pitch over time: about 70 Hz give or take 15 for odd clips, 160 give
    // or take 40 for even ones.
    Wave const wobble = Steady(length, isLeft ? 70 : 160) + Tone(3, length) * (isLeft ? 15 : 40);
    return Settle(Room(voice * (Steady(length, 0.4) + Tone(wobble)), 0.9, 0.2));
}

}  // namespace content::sound
