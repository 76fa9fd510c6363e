// TriggerType: what starts and stops a typed component. Its numbers are saved with many of them.
#pragma once

ENUM(TriggerType, None = -1, // it sees to that itself
     Click = 0,              // taps on the icon of its object
     Enter = 1,              // the user comes into the trigger box, and leaves it
     AtOnce = 2)             // it starts when it is set up
