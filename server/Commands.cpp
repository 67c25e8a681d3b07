/*
 * Fills a table from the same list that declares the command functions, and finds a command by
 * comparing its name with each entry in turn.
 */
#include "server/Commands.h"

namespace server {

namespace {

constexpr struct {
    std::string_view name;
    Command function;
} commands[] = {
#define COMMAND(name, function) {name, function},
#include "server/commands/list.inc"
#undef COMMAND
};

}  // namespace

Command findCommand(std::string_view name) {
    for (const auto& command : commands)
        if (command.name == name) return command.function;
    return nullptr;
}

}  // namespace server
