#include "engine/particles/ParticleStore.h"

namespace engine {

template <class Visitor>
void ParticleStore::forEachColumn(Visitor visit) {
    for (Column* column :
         {&x, &y, &startX, &startY, &size, &sizeGain, &rotation, &rotationGain, &timeToLive, &velocityX, &velocityY,
          &radialAccel, &tangentialAccel, &angle, &angleGain, &radius, &radiusGain})
        visit(*column);
    for (Column& column : color) visit(column);
    for (Column& column : colorGain) visit(column);
}

void ParticleStore::resize(size_t capacity) {
    forEachColumn([capacity](Column& column) { column.resize(capacity); });
}

void ParticleStore::copy(size_t to, size_t from) {
    forEachColumn([to, from](Column& column) { column[to] = column[from]; });
}

}  // namespace engine
