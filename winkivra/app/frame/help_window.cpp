/*
 * Shows the help pages that are built into the program in a dialog, one for each owner. ShowHelp
 * finds the owner's dialog by its object name or makes it, then has it turn to the page for the
 * context. Links and the Back button work through the text browser, which gets its pages from
 * memory instead of from files.
 */
#include "winkivra/app/frame/help_window.h"

#include <QTextBrowser>

#include "built_in/help.h"
#include "texts/kit/frame.h"
#include "winkivra/app/shared/messages.h"

namespace winkivra {
namespace {

// By HelpContext.
constexpr char const* kPages[] = {"contents.html", "painter.html", "using_help.html",
                                  "mover.html",    "city.html",    "printing.html"};

class PageView : public QTextBrowser {
    // Serves whatever the browser asks for by file name alone, whatever its type; a name that
    // isn't in the table gives an empty result.
    QVariant loadResource(int, QUrl const& name) override {
        for (auto const& [file, text] : kHelpPages)
            if (name.fileName() == file) return QString(text);
        return {};
    }
};

class HelpWindow : public QDialog {
public:
    explicit HelpWindow(QWidget* owner) : QDialog(owner) {
        setObjectName("help");
        setWindowTitle(gKivraLoadString(text::kHelpTitle));
        pages_->document()->setDocumentMargin(16);
        // Must be set before a page is loaded, as it applies to HTML that is read afterwards.
        pages_->document()->setDefaultStyleSheet("td { padding: 2px 12px 2px 0; }");

        auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Close);
        auto* const back = buttons->addButton(gKivraLoadString(text::kHelpBack), QDialogButtonBox::ResetRole);
        auto* const contents =
            buttons->addButton(gKivraLoadString(text::kHelpContents), QDialogButtonBox::ResetRole);
        back->setEnabled(false);
        // Follows the browser's history, so the button is live while there is a page to return to.
        connect(pages_, &QTextBrowser::backwardAvailable, back, &QWidget::setEnabled);
        connect(back, &QPushButton::clicked, pages_, &QTextBrowser::backward);
        connect(contents, &QPushButton::clicked, this, [this] { Show(HelpContext::kContents); });
        // Closing merely hides the dialog; it stays with its owner and is found again with its
        // history.
        connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);

        auto* const column = new QVBoxLayout(this);
        column->addWidget(pages_);
        column->addWidget(buttons);
        resize(100 * fontMetrics().averageCharWidth(), 36 * fontMetrics().height());
    }

    void Show(HelpContext context) {
        // The table must keep the order of HelpContext: kMover is 3 and gives mover.html.
        pages_->setSource(QUrl(kPages[static_cast<int>(context)]));
        show();
        // For a dialog that is already open, perhaps behind another window.
        raise();
        activateWindow();
    }

private:
    PageView* pages_ = new PageView;
};

}  // namespace

void ShowHelp(HelpContext context, QWidget* owner) {
    if (!owner) owner = MainWindow();
    // Direct children only, or a dialog belonging to a nested window could be taken. The cast
    // below relies on no other child dialog having this name.
    auto* const open = owner->findChild<QDialog*>("help", Qt::FindDirectChildrenOnly);
    (open ? static_cast<HelpWindow*>(open) : new HelpWindow(owner))->Show(context);
}

}  // namespace winkivra
