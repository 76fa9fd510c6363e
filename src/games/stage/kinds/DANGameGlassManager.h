// DANGameGlassManager: the panes of the stage that gives way, by the ids that all clients know them by.
#pragma once

#include "core/Singleton.h"

class DANGameGlassController;
class TagComponent;

class DANGameGlassManager final : public Singleton<DANGameGlassManager> {
    DESCRIBED(DANGameGlassManager)

    void InitMgr(const List<Ref<TagComponent>>& panes); // in place of those of the last stage
    void EStageCellDropPush(const std::string& cellid); // somebody stepped on it
    static void EStageCellDropNotify(const std::string& cellid); // the user did

private:
    Map<std::string, Ref<DANGameGlassController>> mAllDic;
};
