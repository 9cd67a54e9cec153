namespace Kr.Engine;

/// <summary>Paints all canvases, and of them only what has changed.</summary>
public sealed class CanvasPainter
{
    internal static void MarkAll() { }
}
