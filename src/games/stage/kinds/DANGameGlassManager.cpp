/*
 * Keeps the panes in step between clients by the guid of their scene element. A pane that the user
 * breaks goes out through EStageCellDropNotify; one that comes in through EStageCellDropPush
 * breaks without being sent on, so no message goes round in circles.
 */
#include "games/stage/kinds/DANGameGlassManager.h"

#include "components/framework/SceneElement.h"
#include "components/rules/TagComponent.h"
#include "games/stage/DANSocketMain.h"
#include "games/stage/kinds/DANGameGlassController.h"
#include "proto/zodevadi.pb.h"

DESCRIBE(DANGameGlassManager, Singleton<DANGameGlassManager>)

void DANGameGlassManager::InitMgr(const List<Ref<TagComponent>>& panes) {
    mAllDic.clear();
    for (const auto& tag : panes) {
        auto element = tag->Get<SceneElement>();
        // Without an element there is no id to share, so this node does not become a pane.
        if (!element)
            continue;
        if (auto box = tag->ThisNode().Find("collidercomponent")) // feet would only feel that
            DestroyNow(box);
        auto pane = tag->ThisNode().GetOrAdd<DANGameGlassController>();
        pane->InitCont(element->guid, tag->Value);
        mAllDic[element->guid] = pane;
    }
}

void DANGameGlassManager::EStageCellDropPush(const std::string& cellid) {
    const auto* pane = mAllDic.Get(cellid);
    // An id that is not known here, or a pane that is gone by now, is passed over.
    if (pane && *pane)
        (*pane)->SetGlassDestory(false);
}

void DANGameGlassManager::EStageCellDropNotify(const std::string& cellid) {
    Protos::EStageCellDropNotify notify;
    notify.CellId = cellid;
    DANGame::DANSocketMain::DMMSend(Network::Opcode::EStageCellDropNotify, notify);
}
