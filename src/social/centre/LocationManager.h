// LocationManager: where the user is, and how far others are away. Places travel as "longitude|latitude".
#pragma once

class LocationManager {
public:
    // Asks the user, unless the app may know already. Once they agree, the server hears where they are.
    static void StartGPS();
    static void TellOnceKnown();    // the server; phones take a while to find out where they are
    static std::string GetGPSmsg(); // "" when the device doesn't tell, or doesn't know yet
    // Of a record's `gps`: "2.31 km"; "" when either place isn't known.
    static std::string GetDistance(const std::string& gps);
    // "In Moon garden, 2.31 km away"
    static std::string WithDistance(const std::string& where, const std::string& gps);
    // "Online, 2.31 km away", or when it was; "" of somebody who never was, as far as the server knows.
    static std::string LastSeen(bool isOnline, std::int64_t lastTime, const std::string& gps);
};
