/*
 * Connects the canvas painter to the game window: Start must come before Draw, which paints and
 * then flushes Skia so that the drawing is submitted.
 */
namespace Kr.Engine;

/// <summary>Shows all canvases on the window.</summary>
public sealed class CanvasLayer : IPictureLayer
{
    private GameWindow? window;
    private CanvasPainter? painter;

    public void Start(GameWindow window)
    {
        this.window = window;
        Fonts.Require();
        painter = new(window.Skia);
    }

    public void Draw(int width, int height)
    {
        painter!.Draw(window!.Surface.Canvas);
        window.Skia.Flush();
    }

    public void Stop() => painter?.Dispose();
}
