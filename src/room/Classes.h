/*
 * Declares the one call that registers the room code's types, listeners and games.
 */
#pragma once

void RegisterRoomClasses();
