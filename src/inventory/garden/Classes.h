// The classes of this folder that are made by their names, and its kinds of components.
#pragma once

void RegisterGardenClasses();
