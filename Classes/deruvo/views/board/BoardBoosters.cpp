#include "deruvo/views/board/BoardView.h"

// What the boosters show on the board.

namespace Vellora {

void BoardView::playMagnetEffect(Done done) {
    if (done) done();
}

void BoardView::playBroomEffect(Done done) {
    if (done) done();
}

void BoardView::playBroomEmptyInputEffect(Done done) {
    if (done) done();
}

void BoardView::setWandNode(engine::Node*) {}
void BoardView::setWandMode(bool) {}
void BoardView::resetWandPosition() {}
void BoardView::setOnWandAction(std::function<void(int index)>) {}

void BoardView::playWandEffect(Done done) {
    if (done) done();
}

}  // namespace Vellora
