/*
 * Turns a server's reply into a list of steps and shows them one at a time. Show stores the list
 * and calls Next, which takes one step off the front each time and hides the node when none is
 * left.
 */
#include "tasks/reward/RewardSteps.h"

#include "config/account/MainAccountData.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "ui/stack/InFront.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(RewardSteps, Behaviour, FIELDS(coins, diamonds, thing, text), METHODS(Next))

std::vector<RewardSteps::Thing> RewardSteps::Of(const Json& reply) {
    std::vector<Thing> things;
    if (int jb = reply["ajb"].AsInt())
        things.push_back({.icon = "", .text = MainAccountData::MoneyNumShow(jb)});
    if (int zs = reply["azs"].AsInt())
        things.push_back(
            {.icon = "", .text = MainAccountData::MoneyNumShow(zs), .isDiamonds = true});
    // A thing needs an icon, because Next takes a step without one for money.
    for (const Json& thing : reply["abag"].Items())
        things.push_back({.icon = thing["model_icon"].AsText(), .text = "1"});
    return things;
}

void RewardSteps::Show(std::vector<Thing> things, const Callback<>& ended, Guided isGuided) {
    if (isGuided == Guided::No)
        LieInFront(Ref<Node>(&ThisNode()), Front::Dialogs);
    left_ = std::move(things);
    ended_ = ended;
    Next();
}

void RewardSteps::Next() {
    ThisNode().SetActive(!left_.empty());
    // The callback is taken out of the field before it runs, so it cannot run twice, and it may
    // call Show again without losing the new one.
    if (left_.empty())
        return std::exchange(ended_, {})();
    const Thing next = left_.front();
    left_.erase(left_.begin());
    bool isMoney = next.icon.empty();
    coins->SetActive(isMoney && !next.isDiamonds);
    diamonds->SetActive(isMoney && next.isDiamonds);
    thing->ThisNode().SetActive(!isMoney);
    PictureLoader::Show(thing, next.icon, DownType::Texture);
    text->SetText(next.text);
}
