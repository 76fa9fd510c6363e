// ScriptKit: the written list of what the scripts may reach in the client: functions, and classes
// whose described fields and methods they see. Extend the list in ScriptKit.cpp.
#pragma once

struct lua_State;

void OpenScriptKit(lua_State* state);

bool IsInScriptKit(const Type& type);
// A function that the list gives that class beside its described ones; else pushes nothing.
bool PushKitFunction(lua_State* state, const Type& type, const std::string& name);
