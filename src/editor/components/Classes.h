// The classes of this folder that are made by their names.
#pragma once

void RegisterComponentEditorClasses();
