namespace Kr.Engine;

/// <summary>A piece of text in its place, measured from the line's beginning.</summary>
internal readonly record struct TextRun(TextPiece Piece, string Text, float X, float Width);

/// <summary>Runs that stand side by side. The size is that of the tallest one, as a share of the text's.</summary>
internal readonly record struct TextLine(int FirstRun, int RunCount, float Width, float Size);

/// <summary>Lines broken at a width. The lists are used again for each new text.</summary>
internal sealed class TextLines
{
    /// <summary>A line that ends with a phrase isn't shorter than this share of the width.</summary>
    private const float ShortestPhrase = 0.6f;

    public readonly List<TextRun> Runs = [];
    public readonly List<TextLine> Lines = [];

    /// <summary>The longest line.</summary>
    public float Width { get; private set; }

    /// <summary>Height of all lines, in line heights.</summary>
    public float Height { get; private set; }

    private float limit, x, tallest, pendingSpace;
    private int firstRun, lastBreak, lastPhrase;

    /// <summary>Breaks the pieces, set at a size, into lines.</summary>
    public void Break(List<TextPiece> pieces, float size, float width)
    {
        Runs.Clear();
        Lines.Clear();
        limit = width + 0.01f;
        Width = 0;
        Height = 0;
        firstRun = 0;
        lastBreak = 0;
        lastPhrase = 0;
        x = 0;
        tallest = 0;
        pendingSpace = 0;
        foreach (TextPiece piece in pieces)
        {
            switch (piece.Kind)
            {
                case PieceKind.Break: EndLine(Runs.Count); break;
                case PieceKind.Space: pendingSpace += piece.Width * size; break;
                default: Place(piece, size); break;
            }
        }
        EndLine(Runs.Count);
    }

    private void Place(TextPiece piece, float size)
    {
        float width = piece.Width * size;
        if (MayBreakBefore(piece))
        {
            lastBreak = Runs.Count;
            if (IsNewPhrase(piece)) lastPhrase = Runs.Count;
        }
        if (x + pendingSpace + width > limit)
        {
            if (piece.CanBreak && TryHyphenate(piece, size)) return;
            if (lastBreak > firstRun) EndLine(BestBreak(width));
        }
        Add(piece, piece.Text, width);
    }

    private bool MayBreakBefore(TextPiece piece)
    {
        if (Runs.Count == firstRun) return true;
        if (pendingSpace > 0) return !piece.IsCurrency;
        TextPiece last = Runs[^1].Piece;
        return (piece.StandsAlone || last.StandsAlone) && !last.IsOpening && !piece.IsClosing;
    }

    /// <summary>Japanese has no spaces: it is easier to read where a line ends with a phrase, and not in the middle of a word.</summary>
    private bool IsNewPhrase(TextPiece piece) => pendingSpace > 0 || Runs.Count == firstRun || Runs[^1].Piece.EndsPhraseBefore(piece);

    /// <summary>Where the line ends before what is too wide for it: behind a phrase, if the rest has room on the next line.</summary>
    private int BestBreak(float next)
    {
        if (lastPhrase <= firstRun || lastPhrase == Runs.Count) return lastBreak;
        TextRun last = Runs[lastPhrase - 1];
        bool isLong = last.X + last.Width > ShortestPhrase * limit;
        return isLong && x - Runs[lastPhrase].X + pendingSpace + next <= limit ? lastPhrase : lastBreak;
    }

    private void Add(TextPiece piece, string text, float width)
    {
        x += pendingSpace;
        pendingSpace = 0;
        Runs.Add(new(piece, text, x, width));
        x += width;
        tallest = MathF.Max(tallest, piece.Size);
    }

    /// <summary>Ends the line before a run; what stands behind it begins the next line.</summary>
    private void EndLine(int end)
    {
        float width = end > firstRun ? Runs[end - 1].X + Runs[end - 1].Width : 0, size = tallest > 0 ? tallest : 1;
        Lines.Add(new(firstRun, end - firstRun, width, size));
        Width = MathF.Max(Width, width);
        Height += size;
        float start = end < Runs.Count ? Runs[end].X : x;
        for (int i = end; i < Runs.Count; i++) Runs[i] = Runs[i] with { X = Runs[i].X - start };
        firstRun = end;
        lastBreak = end;
        lastPhrase = end;
        x = x - start;
        tallest = 0;
        if (end == Runs.Count) pendingSpace = 0; // otherwise it parts what moves down from what follows, as an amount from its currency
    }

    /// <summary>Sets as much of a long word as fits, up to one of its soft hyphens, and goes on with the rest.</summary>
    private bool TryHyphenate(TextPiece piece, float size)
    {
        for (int at = piece.Text.LastIndexOf(TextPiece.SoftHyphen); at > 0; at = piece.Text.LastIndexOf(TextPiece.SoftHyphen, at - 1))
        {
            string head = piece.Text[..at] + "-";
            float width = ShapedText.Of(head, piece.Font).Width * piece.Size * size;
            if (x + pendingSpace + width > limit) continue;
            Add(piece, head, width);
            EndLine(Runs.Count);
            Place(piece with { Text = piece.Text[(at + 1)..], Start = piece.Start + at + 1 }, size);
            return true;
        }
        return false;
    }
}
