/*
 * Paints the lines that LayOut has prepared, from the top down. OnPaint finds each line's baseline
 * and beginning, PaintLine goes through its runs and cuts the one where dots are due, and PaintRun
 * hands glyphs or a picture to the pen. Places are measured from the rectangle's upper left
 * corner, with y pointing down.
 */
namespace Kr.Engine;

public partial class Text
{
    protected internal override float Overhang
    {
        get
        {
            LayOut();
            float height = lines.Height * LineAt(fittedSize);
            float across = isTooLong ? 0 : lines.Width - UiRect.Size.X;
            return MathF.Max(0, MathF.Max(across, height - UiRect.Size.Y)) + fittedSize * 0.35f;
        }
    }

    protected internal override void OnPaint(Pen pen)
    {
        LayOut();
        float height = lines.Height * LineAt(fittedSize), y = FirstLineTop(height);
        if (pen.Watcher is not null && !Fits(lines, fittedSize))
            pen.Watcher.CutOff(content, MathF.Max(lines.Width, height), lines.Width > UiRect.Size.X + 1 ? UiRect.Size.X : UiRect.Size.Y,
                isTooLong);
        if (isTooLong) ClipSides(pen);
        foreach (TextLine line in lines.Lines)
        {
            // Centres the capitals in the line: with a line height of 40, size 30 and a CapHeight
            // of 0.7 the baseline lies 20 + 10.5 below y.
            float lineHeight = line.Size * LineAt(fittedSize), baseline = y + lineHeight / 2 + line.Size * fittedSize * Font.CapHeight / 2;
            bool isOut = overflow == TextOverflow.Dots && y + lineHeight > UiRect.Size.Y + 1 && y > 0;
            if (isOut) break;
            float start = isTooLong ? -shift
                : LineStart(overflow == TextOverflow.Dots ? MathF.Min(line.Width, UiRect.Size.X) : line.Width);
            PaintLine(pen, line, start, baseline);
            y += lineHeight;
        }
    }

    private void PaintLine(Pen pen, TextLine line, float x, float baseline)
    {
        bool isShortened = overflow == TextOverflow.Dots && line.Width > UiRect.Size.X + 1;
        for (int i = line.FirstRun; i < line.FirstRun + line.RunCount; i++)
        {
            TextRun run = lines.Runs[i];
            float size = run.Piece.Size * fittedSize;
            // The first run that reaches into the room for the dots is cut and ends the line; runs
            // behind it aren't painted.
            if (isShortened && run.X + run.Width > UiRect.Size.X - DotsWidth(size))
            {
                PaintRun(pen, run with { Text = Shorten(run, UiRect.Size.X - run.X, size) }, x, baseline, size);
                return;
            }
            PaintRun(pen, run, x, baseline, size);
        }
    }

    private void PaintRun(Pen pen, TextRun run, float x, float baseline, float size)
    {
        // A tag's own colour fades with the whole text: 0.5 under a pen of 0.5 gives 0.25.
        Color color = run.Piece.Color is { } own ? own with { A = own.A * pen.Color.A } : pen.Color;
        if (run.Piece.Kind == PieceKind.Picture)
        {
            float height = size * TextPiece.PictureHeight, middle = baseline - size * Font.CapHeight / 2;
            if (run.Piece.Sprite is { } sprite) pen.Sprite(sprite, new(x + run.X, middle - height / 2, run.Width, height), color);
            return;
        }
        pen.Glyphs(ShapedText.Of(run.Text, run.Piece.Font), run.Text, x + run.X, baseline, size, color);
    }

    private float DotsWidth(float size) => ShapedText.Of("…", Font).Width * size;

    private static string Shorten(TextRun run, float room, float size)
    {
        // If not one letter fits beside the dots, they remain alone, even where they are wider
        // than the room.
        int length = run.Text.Length;
        while (length > 0 && ShapedText.Of(run.Text[..length] + "…", run.Piece.Font).Width * size > room) length--;
        return run.Text[..length] + "…";
    }
}
