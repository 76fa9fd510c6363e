// What the animation maker can be at. Servers and scripts know the numbers.
#pragma once

// Simple: ready-made moves. Senior: every pose by hand.
ENUM(EUIAnimationMakerStyple, None, Simple, Senior)
// Which keys are edited.
ENUM(EUIAniKeyChoose, None, Body, Camera, Face, Senior)
// What a drag does with the chosen bones; Play while the show runs.
ENUM(EIKPickOnButtonStyple, None, Choose, RotateX, RotateY, Move, Play)
// The place of an avatar on the stage.
ENUM(AniCharacter, None, P1, P2, P3, P4, P5)
// How the camera turns.
ENUM(EAniCameraMove, None, RoX, RoY, Move, RoZ)
// Whose places the list shows.
ENUM(EAniSceneStyple, None, Mine, Recommend)
// Which of its buttons the choice of a look shows: at the first, in between, at the last.
ENUM(EShowChar, None, NowChar, MiddleChar, LastChar)
// The end of a clip or of a piece of music that is dragged.
ENUM(EUIAniClipPicMoveTyple, None, Left, Right)
