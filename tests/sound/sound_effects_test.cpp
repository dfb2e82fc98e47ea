/*
 * Plays the game's numbered sounds and checks by ear, on a device that renders into memory, how
 * place, owner, mutes and the player's volume shape them. The sounds, the listener and the mutes
 * are reached through free functions and so are shared, which is why the fixture resets the
 * listener and the volume and tests undo their mutes. Most levels are read as a loss against a
 * known tone or as a sum of several tones. The queue tests at the end drive SoundQueue directly: a
 * sound ends through Listen, a delay through the standing clock, and Update acts on both.
 */
#include "game/sound/sound_effects.h"

#include "game/formats/preferences.h"
#include "game/sound/sound_events.h"
#include "platform/steady_clock.h"
#include "tests/sound/sound_fixture.h"

namespace tarmavox {
namespace {

// Numbers by which the game knows its sounds. The first three get a file from the fixture; kEmpty
// is a number that has no sound.
constexpr int kExplosion = 0, kBridge = 1, kSiren = 11, kEmpty = 34;
constexpr int kTone = 10000;

class SoundEffectsTest : public SoundFixture {
protected:
    SoundEffectsTest() {
        for (char const* name : {"explode", "brdgdrv", "psiren"})
            Put(("shipped/sound/" + std::string(name) + ".WAV").c_str(), Steady(44100, kTone));
        // The files must be there before this, and the device into memory is opened after it, as
        // Listen hears that device alone.
        InitGameSound();
        platform::OpenSoundIntoMemory();
        SetListener({});
    }
    // Runs before the base class closes the device. The volume goes back to full because a test
    // may have stored another.
    ~SoundEffectsTest() override {
        StopAllSounds();
        Preferences().SetWords(0x04FFFFFF, std::array{10000});
    }
    static Vector3 At(int x, int y, int z) {
        return {Fixed::FromInt(x), Fixed::FromInt(y), Fixed::FromInt(z)};
    }
};

TEST_F(SoundEffectsTest, NumbersWithoutASoundPlayNothing) {
    for (int const number : {-1, kEmpty, 110, 185}) {
        EXPECT_FALSE(PlaySound(number));
        EXPECT_FALSE(PlaySoundAt(number, {}));
        StopSound(number);
        QueueSound(0, number, 0);
        EXPECT_EQ(GetSoundQueue(0).GetCount(), 0u);
    }
    EXPECT_FALSE(PlaySound(2)) << "its file is missing";
}

// Loss grows evenly with distance, by 2000 for 960 units: 1919 gives 3998, and at 1920 the sound
// is refused. Height doesn't count, as the place 500 up shows. A sound to the right at x = 960
// costs the left ear 1250 more, 3250 in all.
TEST_F(SoundEffectsTest, ASoundComesFromItsPlaceInTheWorld) {
    struct {
        Vector3 at;
        int loss, pan;  // pan turns the other side down
    } const cases[] = {
        {At(0, 0, 0), 0, 0},         {At(0, 0, 960), 2000, 0},      {At(0, 500, 960), 2000, 0},
        {At(960, 0, 0), 2000, 1250}, {At(-960, 0, 0), 2000, -1250}, {At(0, 0, -1919), 3998, 0},
    };
    for (auto const& c : cases) {
        ASSERT_TRUE(PlaySoundAt(kExplosion, c.at, PlayFlags::kRestart));
        Ears const heard = Listen();
        EXPECT_NEAR(Loss(heard.left, kTone), c.loss + std::max(c.pan, 0), 20);
        EXPECT_NEAR(Loss(heard.right, kTone), c.loss + std::max(-c.pan, 0), 20);
        StopSound(kExplosion);
    }
    EXPECT_FALSE(PlaySoundAt(kExplosion, At(0, 0, 1920)));
    // The eye has moved to 1000, so the place refused just before is now 920 away and within
    // reach.
    SetListener({.eye = At(0, 0, 1000)});
    EXPECT_TRUE(PlaySoundAt(kExplosion, At(0, 0, 1920)));
}

TEST_F(SoundEffectsTest, OfAFramesPlacesTheNearestToTheCarCounts) {
    // The car chooses among the places but the eye hears: z = 960 is nearest to the car at 1000,
    // and from the eye at 0 it loses 2000.
    SetListener({.car = At(0, 0, 1000)});
    PlaySound(kSiren, PlayFlags::kLoop);
    for (int const z : {480, 960, 240}) QueueSoundPosition(kSiren, At(0, 0, z));
    QueueSoundPosition(kEmpty, {});
    ApplySoundPositions();
    EXPECT_NEAR(Loss(Listen().left, kTone), 2000, 10);
    // Applied with nothing queued. Had 960 been kept from the frame before, it would win again
    // over 240 and the loss would be 2000, not 240 * 2000 / 960 = 500.
    ApplySoundPositions();
    QueueSoundPosition(kSiren, At(0, 0, 240));
    ApplySoundPositions();
    EXPECT_NEAR(Loss(Listen().left, kTone), 500, 10) << "the next frame starts anew";
}

// A DigitalSound by itself would go on looping after Stop; PlaySound must see to it that the sound
// ends, here after 44100 frames.
TEST_F(SoundEffectsTest, WhatWasALoopBeforeCanBePlayedOnce) {
    PlaySound(kSiren, PlayFlags::kLoop);
    StopSound(kSiren);
    EXPECT_TRUE(PlaySound(kSiren));
    Listen(50'000);
    EXPECT_FALSE(IsSoundPlaying(kSiren));
}

TEST_F(SoundEffectsTest, WarningsAndDeepWaterAreSilentInAPause) {
    for (int const sound : {38, 54, 55}) {
        SetSoundFile(sound, Put("tone.wav", Steady(4410, 1000)));
        PlaySound(sound, PlayFlags::kLoop);
    }
    EXPECT_NEAR(Listen().left, 3000, 10);
    MuteSoundGroup();
    EXPECT_NEAR(Listen().left, 0, 3);
    // Neither a new start nor a new volume may make a muted sound heard.
    for (int const sound : {38, 54, 55})
        PlaySoundAt(sound, {}, PlayFlags::kLoop), SetSoundVolumeOffset(sound, -10);
    EXPECT_NEAR(Listen().left, 0, 3) << "whoever moves on sets their volumes";
    UnmuteSoundGroup();
}

TEST_F(SoundEffectsTest, ASoundShiftedAnOctaveUpEndsInHalfTheTime) {
    SetSoundFile(kExplosion, Put("second.wav", Steady(44100, 1000)));
    PlaySound(kExplosion);
    // 44100 more doubles the file's rate, so its 44100 samples last 22050 frames: still playing
    // after 20000, over after 25000.
    ShiftSoundFrequency(kExplosion, 44100);
    Listen(20'000);
    EXPECT_TRUE(IsSoundPlaying(kExplosion));
    Listen(5'000);
    EXPECT_FALSE(IsSoundPlaying(kExplosion));
}

TEST_F(SoundEffectsTest, MutesNestAndBringBackEachSoundsLevel) {
    PlaySound(kExplosion, PlayFlags::kLoop);
    PlaySound(kBridge, PlayFlags::kLoop);
    // 2000 down is a tenth, so the two loops add up to 11000.
    SetSoundVolumeOffset(kBridge, -2000);
    int const both = Listen().left;
    EXPECT_NEAR(both, kTone + kTone / 10, 10);
    MuteSoundGroup();
    EXPECT_NEAR(Listen().left, kTone, 10) << "explosions end by themselves";
    // Both kinds of mute share one count. The first unmute brings back the explosion while the
    // group stays muted; the second ends the group's mute as well.
    MuteAllSounds();
    UnmuteAllSounds();
    EXPECT_NEAR(Listen().left, kTone, 10);
    UnmuteAllSounds();
    EXPECT_NEAR(Listen().left, both, 10);
    // The count must not fall below zero, or the next mute would merely bring it back to zero and
    // silence nothing.
    UnmuteSoundGroup();  // one too many
    MuteAllSounds();
    EXPECT_NEAR(Listen().left, 0, 3);
    UnmuteAllSounds();
}

TEST_F(SoundEffectsTest, ThePlayersVolumeHoldsForWhatPlaysAndWhatComes) {
    PlaySound(kExplosion);
    // The first word is the volume and the rest are ignored. It reaches the sound already playing
    // as well as the one started later.
    Preferences().SetWords(0x04FFFFFF, std::array{9000, 1, 2, 3});
    EXPECT_EQ(EffectsVolume(), 9000);
    EXPECT_NEAR(Loss(Listen().left, kTone), 1000, 10);
    StopAllSounds();
    PlaySound(kBridge);
    EXPECT_NEAR(Loss(Listen().left, kTone), 1000, 10);
    Preferences().SetItemData(0x04FFFFFF, std::array{std::byte{1}});
    EXPECT_EQ(EffectsVolume(), 9000) << "too short to be a volume";
    for (auto const& [stored, volume] : {std::pair(INT32_MIN, 0), {INT32_MAX, kFullVolume}}) {
        Preferences().SetWords(0x04FFFFFF, std::array{stored});
        EXPECT_EQ(EffectsVolume(), volume);
    }
}

// Playing or stopping for all acts here at once and posts an event. HandleEvent takes the event
// and the hearer's own number: the poster ignores his own events, while others play them under the
// poster's number, so that a stop finds the right voice.
TEST_F(SoundEffectsTest, OtherPlayersHearWhatIsPostedAndThePosterDoesNotHearItTwice) {
    std::vector<ServerEvent> posted;
    TarmavoxSounds::SetServer([&](ServerEvent const& event) { posted.push_back(event); });
    TarmavoxSounds::PlayAtForAll(kSiren, At(960, 0, 0), PlayFlags::kLoop);
    EXPECT_TRUE(IsSoundPlaying(kSiren));
    TarmavoxSounds::StopForAll(kSiren);
    EXPECT_FALSE(IsSoundPlaying(kSiren));
    // The server function refers to the local vector, so it must be gone before the test returns.
    TarmavoxSounds::SetServer(nullptr);
    ASSERT_EQ(posted.size(), 2u);

    constexpr int kPoster = 7, kOther = 8;
    for (ServerEvent& event : posted) event.origin = kPoster;
    TarmavoxSounds::HandleEvent(posted[0], kPoster);
    EXPECT_FALSE(IsSoundPlaying(kSiren, kPoster));
    TarmavoxSounds::HandleEvent(posted[0], kOther);
    // Longer than the tone's 44100 frames, which shows that the loop flag came along with the
    // event.
    Listen(60000);
    EXPECT_NEAR(Loss(Listen().right, kTone), 2000, 10);
    TarmavoxSounds::HandleEvent(posted[1], kPoster);
    EXPECT_TRUE(IsSoundPlaying(kSiren, kPoster));
    TarmavoxSounds::HandleEvent(posted[1], kOther);
    EXPECT_FALSE(IsSoundPlaying(kSiren, kPoster));

    TarmavoxSounds::HandleEvent(posted[0], kOther);
    TarmavoxSounds::StopSoundsOf(9);
    EXPECT_TRUE(IsSoundPlaying(kSiren, kPoster));
    TarmavoxSounds::StopSoundsOf(kPoster);
    EXPECT_FALSE(IsSoundPlaying(kSiren, kPoster)) << "he has left before he could stop it";
}

// One sound number has a voice for each owner. The player's own gives 10000, the one at 960 a
// tenth of that, and the one at 1440, with a loss of 3000, about 316: together 1.132 times the
// tone.
TEST_F(SoundEffectsTest, WhoeverStopsFiringSilencesNobodyElse) {
    constexpr int kNear = 7, kFar = 8;
    PlaySound(kSiren, PlayFlags::kLoop);
    PlaySoundAt(kSiren, At(0, 0, 960), PlayFlags::kLoop, kNear);
    PlaySoundAt(kSiren, At(0, 0, 1440), PlayFlags::kLoop, kFar);
    EXPECT_NEAR(Listen().left, kTone * 1.132, 30);
    StopSound(kSiren, kFar);
    EXPECT_NEAR(Listen().left, kTone * 1.1, 30);
    PlaySoundAt(kSiren, At(0, 0, 960), PlayFlags::kLoop, kNear);
    EXPECT_NEAR(Listen().left, kTone * 1.1, 30) << "pressed again it is still one";
    StopSound(kSiren);
    EXPECT_NEAR(Listen().left, kTone * .1, 30);
}

// Seven blasts at 960 add 1000 each. An eighth that is farther away is refused, but a nearer one
// takes the place of one of them: 6 * 1000 + 10000 = 16000. All blasts still sound, as 16000
// frames are less than the tone's 44100.
TEST_F(SoundEffectsTest, BlastsOverlapAndOfTooManyTheNearestAreHeard) {
    for (int blast = 1; blast <= 7; ++blast) {
        EXPECT_TRUE(PlaySoundAt(kExplosion, At(0, 0, 960)));
        EXPECT_NEAR(Listen(2000).left, kTone / 10 * blast, 10 * blast);
    }
    EXPECT_FALSE(PlaySoundAt(kExplosion, At(0, 0, 1200)));
    EXPECT_TRUE(PlaySoundAt(kExplosion, At(0, 0, 0)));
    EXPECT_NEAR(Listen(2000).left, kTone * 1.6, 100);
}

TEST_F(SoundEffectsTest, AQueueSpeaksOneAfterTheOther) {
    platform::StandingClock const clock;
    auto const tone = [&](char const* name, int value) { return Put(name, Steady(4410, value)); };
    DigitalSound first(tone("1.wav", 1000), LoadMode::kWhole), second(tone("2.wav", 2000), LoadMode::kWhole);
    DigitalSound missing(folder / "none.wav", LoadMode::kWhole);
    SoundQueue queue(4);
    // Looping beforehand must not hold up the queue, which has to play the sound once and go on.
    first.Play(PlayFlags::kLoop);
    queue.Enqueue(first, 0);
    queue.Enqueue(second, 40);
    queue.Enqueue(missing, 0);
    queue.Enqueue(first, 10'000);
    queue.Enqueue(first, 0);
    EXPECT_EQ(queue.GetCount(), 4u) << "it is full";

    EXPECT_NEAR(Listen(2000).left, 1000, 3);
    Listen(4000);
    // Finds the first sound over after 6000 of its 4410 frames and starts the second one's delay
    // of 40 milliseconds. Listen doesn't move the clock, so the sleep has to.
    queue.Update();
    EXPECT_FALSE(second.IsPlaying()) << "its delay has begun";
    platform::SleepMs(50);
    queue.Update();
    EXPECT_NEAR(Listen(2000).left, 2000, 3);
    Listen(4000);
    // Drops the missing sound and starts the next in the same call, without waiting for that one's
    // delay of 10'000.
    queue.Update();
    EXPECT_EQ(queue.GetCount(), 1u);
    EXPECT_TRUE(first.IsPlaying()) << "the missing one leaves its place to it at once";
}

TEST_F(SoundEffectsTest, AClearedQueueMayLetItsSoundEnd) {
    DigitalSound sound(Put("1.wav", Steady(4410, 1000)), LoadMode::kWhole);
    SoundQueue queue(4);
    for (auto const current : {SoundQueue::CurrentSound::kGoOn, SoundQueue::CurrentSound::kStop}) {
        queue.Enqueue(sound, 0);
        queue.Enqueue(sound, 0);
        queue.Clear(current);
        EXPECT_EQ(sound.IsPlaying(), current == SoundQueue::CurrentSound::kGoOn);
        // Outlasts the 4410 frames; the Update after it must not start the second entry, which
        // Clear has removed.
        Listen(5000);
        queue.Update();
        EXPECT_FALSE(sound.IsPlaying());
    }
}

}  // namespace
}  // namespace tarmavox
