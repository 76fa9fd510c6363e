/*
 * Builds a list of buttons from PTController's groups whenever the panel is opened, each one
 * labelled and marked by its PTElementItemTest.
 */
#include "devtools/PElementTest.h"

#include "assets/cache/PTController.h"
#include "engine/ui/Label.h"

DESCRIBE(PTElementItemTest, Behaviour, FIELDS(text, mark))
DESCRIBE(PElementTest, Behaviour, FIELDS(scrollRect, par, buttonorgn), METHODS(Click))

void PTElementItemTest::SetData(const std::string& name) {
    text->SetText(name);
    mark->SetActive(PTController::Instance()->GetUISHow(name));
}

void PElementTest::FirstRun() { scrollRect->SetActive(false); }

void PElementTest::Click() {
    scrollRect->SetActive(!scrollRect->IsSwitchedOn());
    // Old buttons go on opening as well as on closing, so none appears twice.
    for (const Ref<Node>& button : std::exchange(gameObjects, {}))
        Destroy(button);
    if (!scrollRect->IsSwitchedOn())
        return;
    for (const auto& [name, elements] : PTController::Instance()->dic) {
        auto button = buttonorgn->ThisNode().Copy(par);
        // A copy has to show even if the button it was made from is switched off.
        button->SetActive(true);
        button->Get<PTElementItemTest>()->SetData(name);
        gameObjects.push_back(button);
    }
}
