using SkiaSharp;

namespace Kr.Engine;

/// <summary>
/// Keeps the picture of all canvases on a sheet of its own and paints again only the parts that have changed;
/// then lays the sheet over the window's picture where there is something on it.
/// </summary>
internal sealed class CanvasPainter(GRContext? context) : IDisposable
{
    private readonly Pen pen = new();
    private readonly ClipStack clips = new();
    private readonly OccupiedParts occupied = new();
    private SKSurface? sheet;
    private SKSizeI size;

    /// <summary>What has changed since the last picture.</summary>
    public static Damage Damage { get; } = new();

    /// <summary>Brings places and order of all graphics up to date. Costs next to nothing when nothing has changed.</summary>
    public static void Refresh()
    {
        Canvas.FollowAll();
        LayoutPass.Run();
        LivePictures.MarkChanged();
        IReadOnlyList<Canvas> canvases = Canvas.Roots;
        for (int i = 0; i < canvases.Count; i++) canvases[i].Items.Refresh(canvases[i]);
        for (int i = 0; i < Canvas.OnTextures.Count; i++) Canvas.OnTextures[i].Items.Refresh(Canvas.OnTextures[i]);
    }

    public void Draw(SKCanvas target)
    {
        Refresh();
        PaintTextures();
        PrepareSheet();
        if (!Damage.IsEmpty)
        {
            foreach (SKRectI part in Damage.Parts) PaintPart(sheet!.Canvas, part);
            Damage.Clear();
            occupied.Find(size);
        }
        foreach (SKRectI part in occupied.Parts)
        {
            target.Save();
            target.ClipRect(part);
            sheet!.Draw(target, 0, 0, null);
            target.Restore();
        }
    }

    /// <summary>Brings the textures of displays and signs up to date.</summary>
    private void PaintTextures()
    {
        foreach (Canvas canvas in Canvas.OnTextures)
        {
            if (canvas.Items.Damage.IsEmpty || canvas.Target is not { } target) continue;
            canvas.Items.Damage.Clear();
            using var surface = SKSurface.Create(new SKImageInfo(target.Width, target.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
            pen.Canvas = surface.Canvas;
            pen.Watcher = null;
            Paint(canvas, SKRect.Create(target.Width, target.Height));
            using SKPixmap pixels = surface.PeekPixels();
            TexturePixels.Copy(pixels, target);
        }
    }

    private void PrepareSheet()
    {
        var wanted = new SKSizeI(Display.Width, Display.Height);
        if (sheet is not null && size == wanted) return;
        sheet?.Dispose();
        size = wanted;
        var info = new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        sheet = context is null ? SKSurface.Create(info) : SKSurface.Create(context, false, info);
        Damage.Add(SKRectI.Create(size));
    }

    private void PaintPart(SKCanvas canvas, SKRectI part)
    {
        canvas.Save();
        canvas.ClipRect(part);
        canvas.Clear();
        Paint(canvas, part);
        canvas.Restore();
    }

    /// <summary>Paints everything that touches a part of the picture, from the back to the front.</summary>
    public void Paint(SKCanvas canvas, SKRect part, ITextWatcher? watcher = null)
    {
        pen.Canvas = canvas;
        pen.Watcher = watcher;
        IReadOnlyList<Canvas> canvases = Canvas.Roots;
        for (int i = 0; i < canvases.Count; i++) Paint(canvases[i], part);
    }

    private void Paint(Canvas canvas, SKRect part)
    {
        clips.Begin(pen.Canvas, canvas);
        foreach (PaintItem item in canvas.Items.Items)
            if (item.List is not null && item.Bounds.IntersectsWith(part)) Paint(item);
        clips.End();
    }

    private void Paint(PaintItem item)
    {
        clips.Enter(item.Clip);
        SKCanvas canvas = pen.Canvas;
        int depth = canvas.Save();
        canvas.Concat(item.Matrix);
        pen.Graphic = item.Graphic;
        pen.Alpha = item.Alpha;
        pen.Color = item.Graphic.Color;
        pen.Area = new(0, 0, item.Graphic.UiRect.Size.X, item.Graphic.UiRect.Size.Y);
        try
        {
            foreach (GraphicEffect effect in item.Effects) effect.Paint(pen, item.Graphic);
            item.Graphic.OnPaint(pen);
        }
        catch (Exception e) { Log.Exception(e, item.Graphic); }
        canvas.RestoreToCount(depth);
    }

    public void Dispose() => sheet?.Dispose();
}
