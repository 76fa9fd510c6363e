// Commands for what the game server tells of the user's team.
#pragma once

void RegisterTeamCommads();
