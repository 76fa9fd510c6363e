// All classes that are made by their names, in templates, settings and ids. Each area has its list,
// src/<area>/Classes.cpp. There areas also hear events for which they have no object.
#pragma once

void RegisterClasses(); // the engine's too; calling it again does nothing
