// SetImageCard: the user's saved looks, one at a time on a stage: to wear it, to throw it away, or to make another one.
#pragma once

#include "config/account/MainAccountData.h"

namespace engine {
class Button;
class PageDots;
} // namespace engine
class AvatarStage;
class GETMouldData;
struct MouldSystemCopyData;

class SetImageCard final : public Behaviour {
    DESCRIBED(SetImageCard)

    void Enter(); // shows the first one

    void ChangeImageCard(int way); // 1 the next one, -1 the one before
    void UseCard();
    void AskToDelete();
    void MakeCard();

private:
    using Card = Shared<GETMouldData>;

    void UpdataImage(const Card& card);
    void ShowLook(const Text& wear);
    void ChangeImageTip(); // which buttons there are
    int Place(const Card& card) const;
    void OnDeleted(const Text& id, int place);
    void OnCreated(const Shared<MouldSystemCopyData>& look);
    void CerateComplete();

    Card Current_gETMouldData;

    // From the template.
    Ref<AvatarStage> Stage;
    Ref<Node> Waiting;
    Ref<engine::Button> DeletImage, CurrentImageCardButton, Next, Up;
    Ref<engine::PageDots> Dots;
};
