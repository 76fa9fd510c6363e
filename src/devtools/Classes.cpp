/*
 * Registers the developer tools' classes with the engine, in lists that roughly follow the folders
 * of their headers: this folder, debugger, net, packing and panels.
 */
#include "devtools/Classes.h"

#include "devtools/AvataEffectInSceneTest.h"
#include "devtools/AvatarRenderUnitTest.h"
#include "devtools/ChangeParameter.h"
#include "devtools/Demo.h"
#include "devtools/InputDemos.h"
#include "devtools/Launch.h"
#include "devtools/PElementTest.h"
#include "devtools/ResDataShow.h"
#include "devtools/SceneMarks.h"
#include "devtools/StatisticsTest.h"
#include "devtools/TxtWriteAndRead.h"
#include "devtools/debugger/ConsoleWindow.h"
#include "devtools/debugger/LoggerBridge.h"
#include "devtools/debugger/LoggerWindow.h"
#include "devtools/debugger/SetSide.h"
#include "devtools/debugger/SettingWindow.h"
#include "devtools/debugger/ezDebugger.h"
#include "devtools/inputtest.h"
#include "devtools/net/KCPClientController.h"
#include "devtools/net/Net_Kcp_Test.h"
#include "devtools/net/Nettest.h"
#include "devtools/net/UDPManager.h"
#include "devtools/packing/ExportSceneZipTool.h"
#include "devtools/panels/TestLoad.h"
#include "devtools/panels/TestTimer.h"
#include "devtools/panels/test.h"

// A new class needs both its header above and a place in one of the lists. OpenFileName has a
// DESCRIBE as well but is not listed: it is a Record, not a Behaviour.
void RegisterDevtoolsClasses() {
    using namespace brask::optunittest;
    // Some headers bring more than one of these: InputDemos.h also declares InputButton and
    // InputFieldLayoutX, PElementTest.h declares PTElementItemTest, and AvatarRenderUnitTest.h
    // declares OptUnitTestMain.
    engine::RegisterTypes<AvataEffectInSceneTest, AvatarRenderUnitTest, ChangeParameter, Demo,
                          ImpostorTest, InputButton, InputDemos, InputFieldLayoutX, inputtest,
                          Launch, MuHomePageView, OpenImpostorLod, OptUnitTestMain, PElementTest,
                          PTElementItemTest, ReadPathAllFile, TxtWriteAndRead>();
    // The using above covers only optunittest, so classes that lie directly in brask are named in
    // full.
    engine::RegisterTypes<brask::ConsoleWindow, brask::LoggerWindow, brask::SettingWindow,
                          brask::ezDebugger, LoggerBridge, SetSide>();
    engine::RegisterTypes<KCPClientController, Net_Kcp_Test, Nettest, UDPManager>();
    engine::RegisterTypes<ExportSceneZipTool, ExportSubpackageTool, ResDataShow, StatisticsTest>();
    engine::RegisterTypes<AnimatorEditor::test, TestLoad, TestTimer>();
}
