// The tour through the dialogs, toasts and signs of waiting, in English and in Chinese.
#include "engine/templates/Template.h"
#include "tour/Tour.h"
#include "tour/pages/DialogsPage.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

static const std::string Page = "UGUI/UGUIRoot/dialogs/";
static const std::string Buttons = Page + "Buttons/";
static const std::string Question = "UGUI/UILayerPop/hintbillboard/";

// Opens everything on the page once. `language` just goes into the names of the pictures; the
// caller must have switched the language before. The waits let one sign go before the next is
// opened, so that they don't overlap in the pictures.
static void OpenAll(Tour& tour, const std::string& language) {
    auto page = Node::FindInWorld("UGUI/UGUIRoot/dialogs")->Get<DialogsPage>();
    tour.Tap(Buttons + "Toast");
    tour.Picture("toast-" + language);
    tour.Wait(2.5);

    tour.Tap(Buttons + "Prompt");
    tour.Picture("prompt-" + language);
    tour.Wait(1.5);

    tour.Tap(Buttons + "Tip");
    tour.Picture("tip-" + language);
    tour.Wait(2.5);

    tour.Tap(Buttons + "Question");
    tour.Picture("question-" + language);
    // The counters go on through both languages, so the answers are measured against their last
    // state: in Chinese `yes` goes from 1 to 2.
    int yes = page->yes, no = page->no;
    tour.Tap(Question + "GB/Sure");
    tour.Tap(Buttons + "Question");
    tour.Tap(Question + "GB/Cancel");
    tour.Expect(page->yes == yes + 1 && page->no == no + 1, "the question gets the wrong answers");

    tour.Tap(Buttons + "Notice");
    tour.Picture("notice-" + language);
    tour.Tap("UGUI/UILayerPop/NoticePrefab/Box/Read");

    tour.Tap(Buttons + "Busy");
    tour.Picture("busy-" + language);
    // The busy sign counts to its end in about three seconds and takes itself away.
    tour.Wait(3);

    tour.Tap(Buttons + "Connection");
    tour.Picture("connection-" + language);
    tour.Wait(10);
}

// It stands in the module that ./play signs.
static void OpenScriptPage(Tour& tour) {
    // The page's view is opened by its number, and the heart is tapped before the picture to show
    // that its buttons answer.
    const std::string buttons = "UGUI/UILayerPop/ScriptNoteView/UIScriptNote/Dialog/Box/Buttons/";
    brask::uikit::UIManager::Inst()->PushView(10000);
    tour.Arrive(buttons + "btn_heart");
    tour.Tap(buttons + "btn_heart");
    tour.Picture("page-of-the-scripts");
    tour.Tap(buttons + "btn_close");
}

// The message carries three texts in a fixed order: picture, name and description.
static void ShowTip(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_UITips_VIEW,
                std::vector<std::string>{"goods/lantern.png", "Lantern", "For walks after dark"});
    tour.Arrive("UGUI/UILayerPop/UITipsView/Tips/bg/Close");
    tour.Picture("what-it-is");
    tour.Tap("UGUI/UILayerPop/UITipsView/Tips/bg/Close");
}

// The test page is built for this tour and destroyed before the last two steps, which open views
// of the app's own.
void TourDialogs(Tour& tour) {
    tour.Arrive("UGUI/UGUIRoot");
    engine::BuildTemplate("test/dialogs", Node::FindInWorld("UGUI/UGUIRoot"));
    tour.Arrive(Buttons + "Toast");
    OpenAll(tour, "english");
    // A switch: the first tap turns Chinese on, the second below turns it off, so the tour leaves
    // the app in English.
    tour.Tap(Page + "Top/Actions/Chinese");
    OpenAll(tour, "chinese");
    tour.Tap(Page + "Top/Actions/Chinese");
    DestroyNow(Node::FindInWorld("UGUI/UGUIRoot/dialogs"));
    OpenScriptPage(tour);
    ShowTip(tour);
}
