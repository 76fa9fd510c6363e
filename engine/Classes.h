// The engine's classes that templates and saved data name, and the assets that are loaded by name.
#pragma once

namespace engine {

void RegisterClasses(); // calling it again does nothing

} // namespace engine
