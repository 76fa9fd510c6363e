// What scripts are given of the language's own functions, so that none of them holds the client. The
// interpreter counts what scripts do; it doesn't see what lasts within one of these.
#pragma once

struct lua_State;

void OpenStandardFunctions(lua_State* state);
