/*
 * Works out where the words of a text stand, and answers questions about its size, lines and
 * cursor places. Parse cuts the content into pieces, then LayOut picks a size and breaks the
 * pieces into lines; both do their work only on demand, after their flag has been reset. Painting
 * uses lines, while trial is scratch space for measuring, so its content holds only until the next
 * measurement. A changed setting goes through Change to ReadAnew, which forgets all results.
 */
using System.Numerics;

namespace Kr.Engine;

public partial class Text
{
    private const float NoLimit = float.MaxValue / 4;

    private readonly List<TextPiece> pieces = [];
    private readonly TextLines lines = new(), trial = new();
    private bool isParsed, isLaidOut;
    private float fittedSize, preferredWidth = -1;
    private (float Width, float Height) lastHeight = (-1, 0);

    /// <summary>The size in use after automatic sizing.</summary>
    public float FittedSize
    {
        get
        {
            LayOut();
            return fittedSize;
        }
    }

    public int LineCount
    {
        get
        {
            LayOut();
            return lines.Lines.Count;
        }
    }

    /// <summary>Even at the smallest size allowed the text does not fit its rectangle.</summary>
    public bool IsCutOff
    {
        get
        {
            LayOut();
            return !Fits(lines, fittedSize);
        }
    }

    /// <summary>Width without any line break but those in the text.</summary>
    public float PreferredWidth
    {
        get
        {
            if (preferredWidth >= 0) return preferredWidth;
            Parse();
            trial.Break(pieces, LargestSize, NoLimit);
            return preferredWidth = MathF.Ceiling(trial.Width);
        }
    }

    /// <summary>Height at the present width.</summary>
    public float PreferredHeight => HeightAt(UiRect.Size.X);

    public float HeightAt(float width)
    {
        if (lastHeight.Width == width) return lastHeight.Height;
        Parse();
        trial.Break(pieces, LargestSize, wraps ? width : NoLimit);
        lastHeight = (width, trial.Height * LineAt(LargestSize));
        return lastHeight.Height;
    }

    /// <summary>Whether the longest word, too, fits a line of this width.</summary>
    public bool FitsLinesOf(float width)
    {
        Parse();
        trial.Break(pieces, LargestSize, width);
        return trial.Width <= width;
    }

    private float LargestSize => isAutoSized ? maxSize : size;

    /// <summary>
    /// A set line height belongs to Size and shrinks with the type: 36 at Size 30 becomes 24 at a
    /// fitted size of 20.
    /// </summary>
    private float LineAt(float size) => lineHeight > 0 ? lineHeight * size / this.size : Font.LineHeight * size;

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        ReadAnew();
    }

    /// <summary>For a text whose small pictures have changed.</summary>
    public void ReadAnew()
    {
        isParsed = false;
        isLaidOut = false;
        preferredWidth = -1;
        lastHeight = (-1, 0);
        if (ReferenceEquals(Object, null)) return;
        MarkChanged();
        LayoutPass.Mark(UiRect);
    }

    /// <summary>
    /// The pieces don't depend on the rectangle and stay; only the lines are broken anew.
    /// </summary>
    protected internal override void OnResized() => isLaidOut = false;

    private void Parse()
    {
        if (isParsed) return;
        isParsed = true;
        pieces.Clear();
        new TextParser(isUpperCase ? Capitals.Of(content) : content, Font, size, pieces) { BoldColors = boldColors }.Run(isRich);
    }

    private void LayOut()
    {
        if (isLaidOut) return;
        // Set before the work, since LookForRoom may call a listener that reads Excess or
        // FittedSize, which come back here. LookForRoom stands last so that such a listener finds
        // finished lines.
        isLaidOut = true;
        Parse();
        fittedSize = isAutoSized ? FindSize() : size;
        float width = wraps ? UiRect.Size.X : NoLimit;
        lines.Break(pieces, fittedSize, width);
        if (isBalanced && wraps && lines.Lines.Count is > 1 and < 5) Balance(width);
        LookForRoom();
    }

    private bool Fits(TextLines lines, float size) =>
        lines.Width <= UiRect.Size.X + 1 && lines.Height * LineAt(size) <= UiRect.Size.Y + 1;

    /// <summary>
    /// Halves the range until it is 0.25 or less, which takes nine steps from 10 to 100. The result
    /// is a size that fitted or else minSize, which isn't tried itself: a text too big even for
    /// that is still set at it, and IsCutOff tells of it.
    /// </summary>
    private float FindSize()
    {
        if (FitsAt(maxSize) || minSize >= maxSize) return maxSize;
        float low = minSize, high = maxSize;
        while (high - low > 0.25f)
        {
            float middle = (low + high) / 2;
            if (FitsAt(middle)) low = middle; else high = middle;
        }
        return low;
    }

    private bool FitsAt(float size)
    {
        trial.Break(pieces, size, wraps ? UiRect.Size.X : NoLimit);
        return Fits(trial, size);
    }

    /// <summary>Breaks the same number of lines at a smaller width until the last one is no leftover.</summary>
    private void Balance(float width)
    {
        int count = lines.Lines.Count;
        // A width of 500 tries 480, 460 and so on, above 250, until the last line is at least 200
        // long. One more line, or a word that sticks out, ends the search, and lines keeps the
        // last breaking that passed.
        for (float narrow = width * 0.96f; lines.Lines[^1].Width < width * 0.4f && narrow > width * 0.5f; narrow -= width * 0.04f)
        {
            trial.Break(pieces, fittedSize, narrow);
            if (trial.Lines.Count > count || trial.Width > narrow + 1) return;
            lines.Break(pieces, fittedSize, narrow);
        }
    }

    /// <summary>Where the text's first line begins, as a distance from the rectangle's upper edge.</summary>
    private float FirstLineTop(float height) => place switch
    {
        TextPlace.Top => 0,
        TextPlace.Bottom => UiRect.Size.Y - height,
        _ => (UiRect.Size.Y - height) / 2,
    };

    /// <summary>
    /// Negative for a centred or right-aligned line wider than the rectangle: 320 in 300 begins at
    /// -10 or -20.
    /// </summary>
    private float LineStart(float width) => align switch
    {
        TextAlign.Center => (UiRect.Size.X - width) / 2,
        TextAlign.Right => UiRect.Size.X - width,
        _ => 0,
    };

    /// <summary>Where a cursor before this character stands: the middle of its line, from the upper left corner.</summary>
    public Vector2 PlaceOf(int character)
    {
        LayOut();
        float y = FirstLineTop(lines.Height * LineAt(fittedSize));
        for (int i = 0; i < lines.Lines.Count; i++)
        {
            TextLine line = lines.Lines[i];
            float height = line.Size * LineAt(fittedSize);
            bool isLast = i == lines.Lines.Count - 1;
            // A character that begins the next line belongs there, so a cursor before it stands at
            // that line's beginning and not at the end of this one.
            if (isLast || character < StartOf(i + 1)) return new(LineStart(line.Width) + AcrossLine(line, i, character), y + height / 2);
            y += height;
        }
        return default;
    }

    /// <summary>The small picture at a point, measured from the pivot.</summary>
    public Sprite? PictureAt(Vector2 local)
    {
        LayOut();
        Rect all = UiRect.Local;
        // Local points count upwards and lines downwards, so y becomes the distance below the
        // first line's top. The loop takes off each line's height, and the point is in the line
        // where y lies from 0 up to its height.
        float x = local.X - all.X, y = all.YMax - local.Y - FirstLineTop(lines.Height * LineAt(fittedSize));
        foreach (TextLine line in lines.Lines)
        {
            float height = line.Size * LineAt(fittedSize), start = LineStart(line.Width);
            for (int i = line.FirstRun; y >= 0 && y < height && i < line.FirstRun + line.RunCount; i++)
            {
                TextRun run = lines.Runs[i];
                bool isThere = x >= start + run.X && x < start + run.X + run.Width;
                if (isThere && run.Piece.Kind == PieceKind.Picture) return run.Piece.Sprite;
            }
            y -= height;
        }
        return null;
    }

    /// <summary>The character before which a cursor set at this point would stand.</summary>
    public int CharacterAt(Vector2 point)
    {
        LayOut();
        int best = 0;
        float nearest = float.MaxValue;
        for (int i = 0; i <= content.Length; i++)
        {
            Vector2 place = PlaceOf(i);
            // The nearest line wins before the nearest letter: 1 unit down outweighs 999 across.
            // On a tie the earlier character stays.
            float distance = MathF.Abs(place.X - point.X) + MathF.Abs(place.Y - point.Y) * 1000;
            if (distance < nearest)
            {
                nearest = distance;
                best = i;
            }
        }
        return best;
    }

    private int StartOf(int line) => lines.Lines[line] is { RunCount: > 0 } l ? lines.Runs[l.FirstRun].Piece.Start : content.Length + 1;

    private float AcrossLine(TextLine line, int index, int character)
    {
        int from = index == 0 ? 0 : StartOf(index);
        if (line.RunCount == 0 || character <= from) return 0;
        // Measures the content itself, in Font at the fitted size. A cursor beyond the end counts
        // as one at the end, and a closing line break isn't measured.
        return ShapedText.Of(content[from..Math.Min(character, content.Length)].TrimEnd('\n'), Font).Width * fittedSize;
    }
}
