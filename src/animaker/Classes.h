// The classes of this area that are made by their names.
#pragma once

void RegisterAnimakerClasses();
