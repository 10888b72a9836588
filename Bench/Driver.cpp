/*
 * Replaces several OpenGL ES functions and SDL's swap with wrappers that call the real ones and
 * add the processor time they took to a sum. The two that draw also count their calls. Both
 * figures only grow, so a reader takes the difference between two moments.
 */
#include "Driver.h"

#include <GLES2/gl2.h>
#include <SDL2/SDL_video.h>
#include <dlfcn.h>

#include "Clocks.h"

namespace {

// Neither variable has a lock, so the wrappers and their readers have to share one thread.
double timeInside = 0;
size_t drawCalls = 0;

}  // namespace

double driver::getTimeInside() {
    return timeInside;
}

size_t driver::countDrawCalls() {
    return drawCalls;
}

// These take the place of the driver's own, which they call.

#define HAND_ON(function, ...)                                                                   \
    static const auto next = reinterpret_cast<decltype(&function)>(dlsym(RTLD_NEXT, #function)); \
    const double begin = bench::now(CLOCK_THREAD_CPUTIME_ID);                                    \
    next(__VA_ARGS__);                                                                           \
    timeInside += bench::now(CLOCK_THREAD_CPUTIME_ID) - begin

// RTLD_NEXT finds the driver's function behind this one of the same name. The search is done at
// the first call and before the clock is read, so it isn't counted.
void glDrawElements(GLenum mode, GLsizei count, GLenum type, const void* indices) {
    ++drawCalls;
    HAND_ON(glDrawElements, mode, count, type, indices);
}

void glDrawArrays(GLenum mode, GLint first, GLsizei count) {
    ++drawCalls;
    HAND_ON(glDrawArrays, mode, first, count);
}

void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage) {
    HAND_ON(glBufferData, target, size, data, usage);
}

void glClear(GLbitfield mask) {
    HAND_ON(glClear, mask);
}

void glTexImage2D(GLenum target, GLint level, GLint format, GLsizei width, GLsizei height, GLint border, GLenum order,
                  GLenum type, const void* pixels) {
    HAND_ON(glTexImage2D, target, level, format, width, height, border, order, type, pixels);
}

void glGenerateMipmap(GLenum target) {
    HAND_ON(glGenerateMipmap, target);
}

void glCompileShader(GLuint shader) {
    HAND_ON(glCompileShader, shader);
}

void glLinkProgram(GLuint program) {
    HAND_ON(glLinkProgram, program);
}

void SDL_GL_SwapWindow(SDL_Window* window) {
    HAND_ON(SDL_GL_SwapWindow, window);
}
