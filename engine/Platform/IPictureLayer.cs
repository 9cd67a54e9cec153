namespace Kr.Engine;

/// <summary>
/// A part of the picture, drawn over those added before it. A picture may be drawn once, several times or not at all
/// in a game frame, so what was queued for one frame only is cleared when the next frame begins, not when it is drawn.
/// </summary>
public interface IPictureLayer
{
    /// <summary>The window's OpenGL and Skia contexts are current, here and in the calls that follow.</summary>
    void Start(GameWindow window);

    /// <summary>
    /// Draws to framebuffer 0, which is bound with a viewport of this size in pixels. Skia has been told to ask for
    /// OpenGL's state anew; any other OpenGL state is as the last layer left it.
    /// </summary>
    void Draw(int width, int height);

    void Stop();
}
