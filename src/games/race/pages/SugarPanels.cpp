/*
 * Drives three small panels: a ready count fed by an event, a countdown that ends in a picture,
 * and a pass or fail sign. The last two go from step to step through callbacks of timers and
 * tweens, and switch themselves off at the end.
 */
#include "games/race/pages/SugarPanels.h"

#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "games/race/SugarGameEvent.h"
#include "player/Player.h"
#include "player/PlayerController.h"

DESCRIBE(SugarReadyPanel, Behaviour, FIELDS(ReadyText))
DESCRIBE(SugarGameStartPopPanel, Behaviour, FIELDS(Med, PlayImg, Num))
DESCRIBE(SugarPassPanel, Behaviour, FIELDS(cross, fail))

constexpr float Grows = 0.3f;

// -- Before the race -----------------------------------------------------------------------------------------------------

void SugarReadyPanel::Created() {
    Watcher::On(SugarGameEvent::ReadyPush, {this, &SugarReadyPanel::RefreshReadyCount});
}
void SugarReadyPanel::RefreshReadyCount(const int& cur, const int& total) {
    ReadyText->SetText(Format("{0}/{1}", cur, total));
}

// -- The start -----------------------------------------------------------------------------------------------------------

void SugarGameStartPopPanel::Show(int seconds, const Callback<>& go) {
    // A picture from an earlier start may still be shrinking, and its OnComplete would switch the
    // panel off during the new count.
    engine::KillTweens(PlayImg);
    ThisNode().SetActive(true);
    Med->SetActive(true);
    PlayImg->SetActive(false);
    count_.CountDown(seconds, {this, [this](int left) { Num->SetText(ToText(left)); }},
                     {this, [this, go] {
                          // The caller's go runs as the picture appears, not after it has gone.
                          OpenPlay();
                          go();
                      }});
}

void SugarGameStartPopPanel::OpenPlay() {
    constexpr float Stays = 1;
    Med->SetActive(false);
    PlayImg->SetActive(true);
    PlayImg->SetLocalScale({});
    engine::ScaleTo(PlayImg, Vector3::One, Grows);
    // The second tween waits 1 s from the start, not from the end of the first. So the picture
    // grows for 0.3 s, stands for 0.7 s and is gone after 1.3 s.
    engine::ScaleTo(PlayImg, {}, Grows).SetDelay(Stays).OnComplete({this, [this] {
                                                                        ThisNode().SetActive(false);
                                                                    }});
}

// -- At the finish -------------------------------------------------------------------------------------------------------

void SugarPassPanel::Show(bool isSuccess) {
    constexpr float Stays = 2;
    // tween holds whichever step is under way, growing, waiting or shrinking, so one Kill ends the
    // whole chain.
    tween.Kill();
    cross->SetActive(isSuccess);
    fail->SetActive(!isSuccess);
    ThisNode().SetActive(true);
    ThisNode().SetLocalScale({});
    tween = engine::ScaleTo(&ThisNode(), Vector3::One, Grows)
                .OnComplete({this, [this] {
                                 // 2 less 0.3 leaves a wait of 1.7 s, so the shrinking begins 2 s
                                 // after Show.
                                 tween = engine::CallLater(this, Stays - Grows,
                                                           {this, &SugarPassPanel::Hide});
                             }});
    if (isSuccess)
        PlayPassEffect();
}

void SugarPassPanel::Hide() {
    constexpr float Shrinks = 0.5f;
    // Hide may also be called early from outside; the kill then stops a wait that would call it a
    // second time.
    tween.Kill();
    tween =
        engine::ScaleTo(&ThisNode(), {}, Shrinks).OnComplete({this, [this] {
                                                                  ThisNode().SetActive(false);
                                                                  // The effect is built without naming this panel as
                                                                  // its parent, so it is switched off here by hand and
                                                                  // destroyed in Destroyed.
                                                                  if (passEffect)
                                                                      passEffect->SetActive(false);
                                                              }});
}

void SugarPassPanel::PlayPassEffect() {
    auto avatar = OwnPlayer();
    if (!avatar)
        return;
    // Built at the first pass and used again for later ones.
    if (!passEffect)
        passEffect = engine::BuildTemplate("Effect/Sugar/gift_directional_confettiblastrainbow");
    passEffect->SetPosition(avatar->ThisNode().Position());
    passEffect->SetActive(false); // from the start
    passEffect->SetActive(true);
}

void SugarPassPanel::Destroyed() { Destroy(passEffect); }
