/*
 * Makes the developer tools' classes known to the engine's type registry in a single call. The
 * using directive lets names from brask::optunittest stand in the same list as those from outside
 * it; a new class is added to that list.
 */
#include "util/Classes.h"

#include "util/devtools/AvataEffectInSceneTest.h"
#include "util/devtools/AvatarRenderUnitTest.h"
#include "util/devtools/ChangeParameter.h"
#include "util/devtools/Demo.h"
#include "util/devtools/Launch.h"
#include "util/devtools/PElementTest.h"
#include "util/devtools/SceneMarks.h"
#include "util/devtools/TxtWriteAndRead.h"
#include "util/devtools/inputtest.h"

void RegisterUtilClasses() {
    using namespace brask::optunittest;
    engine::RegisterTypes<AvataEffectInSceneTest, AvatarRenderUnitTest, ChangeParameter, Demo,
                          ImpostorTest, inputtest, Launch, MuHomePageView, OpenImpostorLod,
                          OptUnitTestMain, PElementTest, PTElementItemTest, ReadPathAllFile,
                          TxtWriteAndRead>();
}
