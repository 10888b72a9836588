// The desktop program: everything is in the game's library.

extern "C" int startGame(int argc, char** argv);

int main(int argc, char** argv) {
    return startGame(argc, argv);
}
