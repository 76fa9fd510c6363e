// TourSignIn: the way to the hub, and to a room, for parts of the tour that begin there.
#pragma once

#include <string>

class Tour;

void SignInAs(Tour& tour, const std::string& name); // who has a look already
inline void SignInAsJuno(Tour& tour) { SignInAs(tour, "Juno"); }
void TakeName(Tour& tour); // and interests: who is new has chosen a look
void EnterRoom(Tour& tour, const std::string& roomId);
void OpenRoomPage(Tour& tour, const std::string& roomId); // its "joinBtn" leads in
std::string GiveParty(Tour& tour);                        // the room's id
void GoTo(Tour& tour, const std::string& roomId); // the same, for rooms with a page of their own
void SetOut(const std::string& roomId);           // only that
void LeaveRoom(Tour& tour);
void SetServerClock(); // a walk's own clock runs slower or faster than the server's
