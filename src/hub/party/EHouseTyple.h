// EHouseTyple: what a place for a party costs, with the server's numbers.
#pragma once

ENUM(EHouseTyple, None, Cost, Free, Mine) // None: all of them
