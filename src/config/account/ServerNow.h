// ServerNow: the time by the server's clock, as the times that it tells; the device's may be wrong.
#pragma once

long long ServerNow(); // in seconds since 1970. Before a login there is only the device's
