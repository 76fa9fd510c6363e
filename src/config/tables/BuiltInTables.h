// BuiltInTables: the designers' tables that the client brings along.
#pragma once

// One document of all the tables in content/tables.
Result<Json> BuiltInTables();
