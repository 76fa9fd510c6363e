// The pets' classes, for inventory/Classes.cpp.
#pragma once

void RegisterPetClasses();
