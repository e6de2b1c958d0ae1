/*
 * Reads the options from the arguments after the program's name and plays the game, or prints the
 * help and returns 0; an exception's message goes to stderr and gives 2.
 */
#include "game/Game.h"
#include "game/Options.h"

#include <cstdio>
#include <exception>

int main(int count, char** arguments) {
    try {
        const game::Options options = game::ReadOptions({arguments + 1, arguments + count});
        if (options.wantsHelp) {
            std::fputs(game::OptionsHelp, stdout);
            return 0;
        }
        return game::Play(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
}
