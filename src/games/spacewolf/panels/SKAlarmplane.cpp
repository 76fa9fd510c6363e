/*
 * Fills a panel with the caller and at most two victims, and has the shared SKModelRenderCtr draw
 * the victims. That portrait belongs to this panel from ShowPlane until LetGo, which runs before
 * new people are shown, on hiding and on destruction.
 */
#include "games/spacewolf/panels/SKAlarmplane.h"

#include "games/spacewolf/SKModelRenderCtr.h"
#include "games/spacewolf/SKUserCtr.h"
#include "games/spacewolf/panels/SKModelInfo.h"

DESCRIBE(SKAlarmplane, Behaviour, FIELDS(plane, have, nohave, selfinfo, target1info, targetinfo2))

void SKAlarmplane::ShowPlane(const std::string& userid, const List<std::string>& targets) {
    SetActive(true);
    LetGo();
    auto people = SKUserCtr::Instance();
    List<Shared<SKUser>> victims;
    for (const std::string& target : targets)
        if (auto victim = people->GetData(target))
            victims.push_back(victim);
    // Also fills up with null, so both references below exist: one known victim gives {victim,
    // null}, none gives {null, null}.
    victims.resize(2); // more don't fit
    const auto &first = victims[0], &second = victims[1];
    selfinfo->SetInfo(people->GetData(userid));
    target1info->SetInfo(first);
    targetinfo2->SetInfo(second);
    have->SetActive(bool(first));
    nohave->SetActive(!first);
    if (!first)
        return Log::Info("没有被害者");
    SKModelRenderCtr::Instance()->SetRenderModel(this, first, second, "spacewolf_down");
}

void SKAlarmplane::SetActive(bool show) {
    if (!show)
        LetGo();
    plane->SetActive(show);
}

void SKAlarmplane::LetGo() { SKModelRenderCtr::Instance()->ClearModel(this); }
