// Holds the three tool windows, hands each command to whoever offers it, and tells all of them what changed.
#pragma once

#include <QPointer>

#include "winkivra/app/frame/mdi_child.h"
#include "winkivra/app/frame/set_commands.h"

namespace winkivra {

class winkivraEditWindow;
class winkivraMDIFrame;
class winkivraMoverWindow;
class winkivraPlaceWindow;

class winkivraMDIClient : public QMdiArea {
public:
    explicit winkivraMDIClient(winkivraMDIFrame& frame);
    ~winkivraMDIClient() override;
    void SetupWindow();

    winkivraPlaceWindow* GetPlaceWindow() const { return mPlaceWindow; }
    winkivraMoverWindow* GetMoverWindow() const { return mMoverWindow; }
    winkivraEditWindow* mGetEditWindow() const { return mEditWindow; }
    std::vector<winkivraMDIChild*> const& Windows() const { return windows_; }
    winkivraMDIChild* ActiveWindow() const { return active_; }
    void Activate(winkivraMDIChild& window);

    // A command that nobody offers is greyed.
    void Offer(CommandId id, Command command) { commands_[id] = std::move(command); }
    bool IsOffered(CommandId id) const { return commands_.contains(id); }
    void Run(CommandId id);
    bool IsEnabled(CommandId id) const;
    std::optional<bool> IsChecked(CommandId id) const;

    // While one of these lives no command runs, no file is dropped and the program doesn't quit.
    class Busy {
    public:
        explicit Busy(winkivraMDIClient& client) : client_(client) { ++client_.busyDepth_; }
        ~Busy() { --client_.busyDepth_; }
        Busy(Busy const&) = delete;

    private:
        winkivraMDIClient& client_;
    };
    bool IsBusy() const { return busyDepth_ > 0; }

    // Whoever changes a set says so here, and all three windows hear of it.
    void mDoDibs(WhichSet set = WhichSet::kWorking);
    void mUpdateDib(int object);
    // Before the working set is written or copied into.
    void StoreWork();
    void CmRenameTile(int object);
    void CmRevertObjectName(int object);

    // For as long as it lives, whenever the cycling colours have moved.
    void RepaintWithColors(QWidget* widget) { colored_.append(widget); }

    void OpenFromCommandLine(platform::Path const& file);
    void AddFiles(platform::Path const& droppedFile);
    bool CanClose();
    void RunTimer(bool isOn);

private:
    void showEvent(QShowEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void OfferOwnCommands();
    void EvMDIActivate(winkivraMDIChild* window);
    void EvTimer();
    void mCycleColors();
    bool mConfirmSave();
    void Cascade();

    winkivraMDIFrame& mFrame;
    winkivraPlaceWindow* mPlaceWindow = nullptr;
    winkivraMoverWindow* mMoverWindow = nullptr;
    winkivraEditWindow* mEditWindow = nullptr;
    std::vector<winkivraMDIChild*> windows_;
    winkivraMDIChild* active_ = nullptr;
    std::map<CommandId, Command> commands_;
    SetCommands sets_{*this};
    QList<QPointer<QWidget>> colored_;
    QTimer timer_;
    bool mCyclingOn;
    int busyDepth_ = 0;
    QList<QRect> cascaded_;  // where the windows were put; they follow the frame until the user moves one
};

}  // namespace winkivra
