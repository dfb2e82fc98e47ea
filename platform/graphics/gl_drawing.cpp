/*
 * Draws polygons, lines, points and 8-bit pictures with OpenGL's fixed functions, in a context of
 * its own. BeginFrame makes that context current, places the picture in the window and sets up
 * coordinates in picture pixels; the drawing calls rely on this until EndFrame presents.
 * UploadTexture and DrawPicture both turn indices into colours in the shared buffer colors_ and
 * hand that to OpenGL. SetFog notes whether fog is wanted, and SetFill switches it, with blending
 * and texturing, for each primitive.
 */
#include "platform/graphics/gl_drawing.h"

#define GL_GLEXT_PROTOTYPES
#include <GL/gl.h>
#include <GL/glext.h>
#include <malloc.h>
#include <SDL2/SDL.h>

#include <algorithm>
#include <utility>

#include "platform/fingerprint.h"
#include "platform/graphics/picture_place.h"
#include "platform/surface.h"
#include "platform/tell_once.h"

namespace platform {

namespace {

void PutVertex(HardwareVertex const& v) {
    // A oneOverW of zero or less counts as depth 1, so nothing is divided by zero. With 0.5 the
    // depth is 2: an x of 100 goes out as 200 and lands on 100 again after the division. The
    // vertex call comes last because it takes up the colour, texture place and fog depth set
    // before it.
    float const depth = v.oneOverW > 0 ? 1 / v.oneOverW : 1;
    glColor4f(v.red / 255, v.green / 255, v.blue / 255, v.alpha / 255);
    glTexCoord2f(v.s, v.t);
    glFogCoordf(depth);
    // In this form OpenGL divides by the depth itself and bends textures accordingly.
    glVertex4f(v.x * depth, v.y * depth, 0, depth);
}

void SetTextureUse(int farSmoothing, int smoothing, int edges) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, farSmoothing);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, smoothing);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edges);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edges);
}

// Smoothing mixes neighbours. A hole takes the colour beside it, or every cut-out would have a dark edge.
void ColorHoles(std::vector<std::uint32_t>& colors, int width, int height) {
    constexpr std::uint32_t kOpaque = 0xFF000000u;
    constexpr Point kNeighbours[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}, {1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            std::uint32_t& hole = colors[std::size_t(y) * width + x];
            if (hole & kOpaque) continue;
            for (Point const& n : kNeighbours) {  // textures repeat, so the other side is a neighbour too
                // Adding the size first keeps the remainder from going negative: row -1 of 64
                // becomes 63.
                std::size_t const row = (y + n.y + height) % height, column = (x + n.x + width) % width;
                std::uint32_t const color = colors[row * width + column];
                if (!(color & kOpaque)) continue;
                // Alpha stays zero, so the hole remains a hole, and the holes after it don't take
                // it for an opaque neighbour.
                hole = color & ~kOpaque;
                break;
            }
        }
    }
}

// Lines and points grow with the picture.
float InWindow(float pixels) {
    // A width of 1 in a picture 640 wide that is shown 1280 wide becomes 2.
    PicturePlace const& place = CurrentPicturePlace();
    return pixels * static_cast<float>(place.inWindow.Width()) / static_cast<float>(place.pictureWidth);
}

void Enable(GLenum ability, bool on) {
    on ? glEnable(ability) : glDisable(ability);
}

// Without a graphics card the driver fills many megabytes in each frame and frees them at its end. If they
// went back to the system, the next frame would get them anew page by page, which takes longer than to draw
// it. These are the highest limits that the C library also chooses by itself.
void KeepFreedMemory() {
    constexpr int kMegabyte = 1 << 20;
    // Blocks below this size come from the heap, which keeps up to 64 MB free at its end before
    // giving any back.
    mallopt(M_MMAP_THRESHOLD, 32 * kMegabyte);
    mallopt(M_TRIM_THRESHOLD, 64 * kMegabyte);
}

}  // namespace

std::unique_ptr<HardwareDrawing> GlDrawing::Make(SDL_Window* window, FramePacer& pacer) {
    bool const forOpenGl = SDL_GetWindowFlags(window) & SDL_WINDOW_OPENGL;
    Context const context = forOpenGl ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) {
        TellOnce(std::string("no hardware drawing: ") + SDL_GetError());
        return nullptr;
    }
    // The constructor is private, so std::make_unique can't reach it.
    return std::unique_ptr<HardwareDrawing>(new GlDrawing(window, context, pacer));
}

GlDrawing::GlDrawing(SDL_Window* window, Context context, FramePacer& pacer)
    : window_(window), context_(context), pacer_(pacer) {
    // SDL_GL_CreateContext has just made the context current, so the settings below reach it and
    // last as long as it does.
    KeepFreedMemory();
    SDL_GL_SetSwapInterval(1);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glEnable(GL_SCISSOR_TEST);
    glFogi(GL_FOG_MODE, GL_LINEAR);
    // Fog has to follow the depth given by glFogCoordf, as PutVertex sends every z as 0.
    glFogi(GL_FOG_COORDINATE_SOURCE, GL_FOG_COORDINATE);
    // A road ahead is crowded in one direction only: else the lines on it would blur.
    glTexEnvf(GL_TEXTURE_FILTER_CONTROL, GL_TEXTURE_LOD_BIAS, -1);
}

GlDrawing::~GlDrawing() {
    SDL_GL_DeleteContext(context_);
}

// Pictures are presented through a context of their own.
void GlDrawing::MakeCurrent() {
    if (SDL_GL_GetCurrentContext() != context_) SDL_GL_MakeCurrent(window_, context_);
}

void GlDrawing::BeginFrame(Color background) {
    MakeCurrent();
    PicturePlace const& place =
        PlacePictureIn(window_, CurrentPicturePlace().pictureWidth, CurrentPicturePlace().pictureHeight);
    int height = 0;
    SDL_GetWindowSize(window_, nullptr, &height);
    // glClear obeys the scissor. With the test off the whole window turns black, borders included;
    // with it on again, the second clear fills only the picture that SetClip marks out.
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glEnable(GL_SCISSOR_TEST);
    Rect const& shown = place.inWindow;
    // OpenGL counts rows from the bottom of the window: a picture from row 50 to 500 in a window
    // 600 high starts at 100.
    glViewport(shown.left, height - shown.bottom, shown.Width(), shown.Height());
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    // Bottom and top change places here, so y grows downwards as it does in pictures.
    glOrtho(0, place.pictureWidth, place.pictureHeight, 0, -1, 1);

    SetClip({0, 0, place.pictureWidth, place.pictureHeight});
    glClearColor(background.red / 255.0f, background.green / 255.0f, background.blue / 255.0f, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GlDrawing::EndFrame() {
    // A hidden or minimised window isn't swapped; the pacer below still keeps the frames apart.
    if (!(SDL_GetWindowFlags(window_) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED)))
        SDL_GL_SwapWindow(window_);
    pictures_.EndFrame();
    pacer_.WaitForRefresh();
}

void GlDrawing::SetClip(Rect const& area) {
    PicturePlace const& place = CurrentPicturePlace();
    int height = 0;
    SDL_GetWindowSize(window_, nullptr, &height);
    // Both edges are scaled by themselves and the size is their difference. Areas that touch in
    // the picture thus touch in the window too, whatever the rounding: column 101 of 640, shown
    // 1000 wide, is 157 for both.
    auto const x = [&](int column) {
        return place.inWindow.left + column * place.inWindow.Width() / place.pictureWidth;
    };
    auto const y = [&](int row) {
        return place.inWindow.top + row * place.inWindow.Height() / place.pictureHeight;
    };
    // glScissor refuses negative sizes. An empty or reversed area becomes size 0, which lets
    // nothing through.
    glScissor(x(area.left), height - y(area.bottom), std::max(0, x(area.right) - x(area.left)),
              std::max(0, y(area.bottom) - y(area.top)));
}

void GlDrawing::SetFog(Color color, float startDepth, float endDepth) {
    fog_ = startDepth != endDepth;
    float const parts[] = {color.red / 255.0f, color.green / 255.0f, color.blue / 255.0f, 1};
    glFogfv(GL_FOG_COLOR, parts);
    glFogf(GL_FOG_START, startDepth);
    glFogf(GL_FOG_END, endDepth);
}

void GlDrawing::TakeColors(std::uint8_t const* texels, int width, int height, int pitch,
                           Palette const& palette, int colorKey) {
    std::array<std::uint32_t, 256> table;  // red in the lowest byte
    // The key's entry gets alpha 0 and keeps its other parts; a colorKey of -1 equals no index, so
    // all entries are opaque.
    for (int i = 0; i < 256; ++i)
        table[i] = (i == colorKey ? 0 : 0xFF000000u) | palette[i].blue << 16 | palette[i].green << 8 |
                   palette[i].red;
    colors_.resize(std::size_t(width) * height);
    std::uint32_t* pixel = colors_.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) *pixel++ = table[texels[std::ptrdiff_t{y} * pitch + x]];
}

void GlDrawing::UploadTexture(int number, std::uint8_t const* texels, int width, int height, int pitch,
                              Palette const& palette, int colorKey) {
    MakeCurrent();
    Texture& texture = textures_[number];
    std::uint64_t const content = FingerprintOf(texels, width, height, pitch, palette, colorKey);
    // The exchange stores the new fingerprint while comparing the old one. A texture without a
    // name is new and gets filled whatever its fingerprint.
    if (texture.name != 0 && std::exchange(texture.content, content) == content) return;
    // For a new texture the test above stops at the name, before the exchange, so the fingerprint
    // is stored here.
    texture.content = content;
    if (texture.name == 0) glGenTextures(1, &texture.name);
    glBindTexture(GL_TEXTURE_2D, texture.name);
    SetTextureUse(GL_LINEAR_MIPMAP_NEAREST, GL_LINEAR, GL_REPEAT);
    // Has to be set before glTexImage2D, which then makes the smaller levels as well. The highest
    // level is 2: a texture 64 wide is used at 64, 32 and 16.
    glTexParameteri(GL_TEXTURE_2D, GL_GENERATE_MIPMAP, GL_TRUE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
    TakeColors(texels, width, height, pitch, palette, colorKey);
    ColorHoles(colors_, width, height);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, colors_.data());
}

void GlDrawing::SetFill(HardwareFill fill, bool textured) {
    bool const blends = fill == HardwareFill::Blend || fill == HardwareFill::KeyedTexture;
    bool const mixes = blends || fill == HardwareFill::Darken || fill == HardwareFill::Brighten;
    Enable(GL_TEXTURE_2D, textured);
    Enable(GL_BLEND, mixes);
    // Fog would add its own colour to what Brighten adds to the frame. Darken uses nothing but the
    // source's alpha, which fog leaves alone.
    Enable(GL_FOG, fog_ && fill != HardwareFill::Darken && fill != HardwareFill::Brighten);
    // GL_REPLACE takes colour and alpha from the texture and ignores those of the vertices.
    bool const tinted = fill != HardwareFill::Texture && fill != HardwareFill::KeyedTexture;
    glTexEnvi(GL_TEXTURE_ENV, GL_TEXTURE_ENV_MODE, tinted ? GL_MODULATE : GL_REPLACE);
    if (blends) glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    // The source's colour drops out and its alpha scales the frame: at alpha 0.25 a 200 becomes
    // 50.
    if (fill == HardwareFill::Darken) glBlendFunc(GL_ZERO, GL_SRC_ALPHA);
    if (fill == HardwareFill::Brighten) glBlendFunc(GL_SRC_ALPHA, GL_ONE);
}

void GlDrawing::DrawPolygon(std::span<HardwareVertex const> corners, HardwareFill fill, int texture) {
    // Looked up without [], which would add an entry that HasTexture then reports. An unknown
    // number, such as -1, draws without a texture.
    auto const found = textures_.find(texture);
    bool const textured = found != textures_.end();
    SetFill(fill, textured);
    if (textured) glBindTexture(GL_TEXTURE_2D, found->second.name);
    glBegin(GL_TRIANGLE_FAN);
    for (HardwareVertex const& corner : corners) PutVertex(corner);
    glEnd();
}

void GlDrawing::DrawLine(HardwareVertex const& from, HardwareVertex const& to, float width) {
    // This fill doesn't blend, so the alpha of the corners has no effect.
    SetFill(HardwareFill::Color, false);
    // OpenGL takes no new line width between glBegin and glEnd.
    glLineWidth(InWindow(width));
    glBegin(GL_LINES);
    PutVertex(from);
    PutVertex(to);
    glEnd();
}

void GlDrawing::DrawPoint(HardwareVertex const& at, float size) {
    SetFill(HardwareFill::Color, false);
    glPointSize(InWindow(size));
    glBegin(GL_POINTS);
    PutVertex(at);
    glEnd();
}

void GlDrawing::DrawPicture(Surface const& picture, Rect const& from, Rect const& to, Palette const& palette,
                            int colorKey) {
    // The cut equals the area only when that lies wholly inside the picture. Other areas aren't
    // drawn, so TakeColors stays within the picture's rows.
    if (from.Empty() || from.Cut(picture.Bounds()) != from) return;
    auto const [texture, isFilled] = pictures_.Find(picture, from, palette, colorKey);
    glBindTexture(GL_TEXTURE_2D, texture);
    if (!isFilled) {
        // Nearest pixels aren't mixed, so ColorHoles isn't needed here, and clamping keeps the far
        // edge from showing at the near one.
        SetTextureUse(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE);
        TakeColors(picture.Row(from.top) + from.left, from.Width(), from.Height(), picture.Pitch(), palette,
                   colorKey);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, from.Width(), from.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     colors_.data());
    }
    SetFill(HardwareFill::KeyedTexture, true);
    // SetFill may have switched fog on for this fill; pictures laid over the frame go without.
    glDisable(GL_FOG);
    auto const corner = [](int x, int y, float s, float t) {
        // oneOverW keeps its default of 1, so the picture lies flat and x and y pass unchanged.
        PutVertex({.x = static_cast<float>(x), .y = static_cast<float>(y), .s = s, .t = t});
    };
    glBegin(GL_TRIANGLE_FAN);
    corner(to.left, to.top, 0, 0);
    corner(to.right, to.top, 1, 0);
    corner(to.right, to.bottom, 1, 1);
    corner(to.left, to.bottom, 0, 1);
    glEnd();
}

}  // namespace platform
