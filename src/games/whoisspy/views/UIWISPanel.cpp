/*
 * Gives its subclasses one way in and out by scaling their node. Each call kills the tween before
 * it, so a panel can turn round halfway.
 */
#include "games/whoisspy/views/UIWISPanel.h"

#include "engine/scene/Tween.h"

DESCRIBE(UIWISPanel, Behaviour)

void UIWISPanel::Appear(float seconds) {
    Ref<Node> node = &ThisNode();
    engine::KillTweens(node); // it may be on its way out
    // One that is still shrinking is on, and grows again from the size it has.
    if (!node->IsSwitchedOn())
        node->SetLocalScale({0, 0, 1});
    node->SetActive(true);
    engine::ScaleTo(node, Vector3::One, seconds, engine::Ease::OutBack);
}

void UIWISPanel::Hide(float seconds) {
    Ref<Node> node = &ThisNode();
    if (!node->IsSwitchedOn())
        return;
    engine::KillTweens(node);
    engine::ScaleTo(node, {0, 0, 1}, seconds).OnComplete({this, [this] {
                                                              ThisNode().SetActive(false);
                                                              Gone();
                                                          }});
}
