#include "game/app/modes/thread_code_actions.h"

#include "game/display/boxes.h"
#include "game/events/game_modes.h"
#include "game/screens/drive/play_mode.h"
#include "game/world/course/course_files.h"
#include "platform/files.h"
#include "texts/game/network.h"

namespace tarmavox {

void ActOnThreadCode(ThreadMessage const& message) {
    switch (message.code) {
        case ThreadCode::CityReceived:
            CloseNotice();
            LeaveMode(GameMode::HostMenu);
            EnterMode(GameMode::Garage);
            PlayMode().active = true;
            return;
        case ThreadCode::CityRequested:
            // The name comes from another player.
            if (platform::IsPlainFileName(message.cityName))
                FindCityFile(message.cityName, message.citySignature.words);
            return;
        case ThreadCode::JoinFailed:
            RunMessageBox(kNoticeBox, "Connection timed out.  Returning to main menu.", kOk);
            LeaveMode(CurrentMode());
            return EnterMode(GameMode::MainMenu);
        case ThreadCode::ConnectionLost:
            ShowMessageBoxById(kNoticeBox, text::kConnectionLost, kOk);
            return;
    }
}

}  // namespace tarmavox
