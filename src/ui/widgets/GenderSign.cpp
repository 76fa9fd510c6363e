/*
 * Switches a sign on for a man or a woman, then sets its colour and the letter in its child
 * "Sign".
 */
#include "ui/widgets/GenderSign.h"

#include "config/account/Gender.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

void GenderSign::Show(const Ref<Node>& sign, int gender) {
    const bool isMan = gender == Gender::Man;
    sign->SetActive(isMan || gender == Gender::Woman);
    // Other values get rose and ♀ here too, unseen as the node was just switched off.
    sign->Get<engine::Picture>()->SetFill(engine::Fill::Named(isMan ? "mood_sky" : "mood_rose"));
    sign->Find("Sign")->Get<engine::Label>()->SetText(isMan ? "♂" : "♀");
}
