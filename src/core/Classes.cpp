#include "core/Classes.h"

#include "core/debug/ConsoleWindow.h"
#include "core/debug/LoggerBridge.h"
#include "core/debug/LoggerWindow.h"
#include "core/debug/SetSide.h"
#include "core/debug/SettingWindow.h"
#include "core/debug/ezDebugger.h"
#include "core/timers/GameTimer.h"
#include "core/world/CommonCoroutine.h"

void RegisterCoreClasses() {
    engine::RegisterTypes<CoroutineTask, GameTimer>();
    engine::RegisterTypes<brask::ConsoleWindow, brask::LoggerWindow, brask::SettingWindow,
                          brask::ezDebugger, LoggerBridge, SetSide>();
}
