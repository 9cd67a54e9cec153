namespace Kr.Engine;

// A line that is longer than its place can be moved along behind it.
public partial class Text
{
    private float shift;
    private bool isTooLong;

    /// <summary>
    /// Told of each scrolling line that has been set anew and is too long, or was so before. That happens while the picture is made:
    /// whoever listens only takes note.
    /// </summary>
    public static Action<Text>? LengthChanged { get; set; }

    /// <summary>How far a line that is too long has moved to the left, in canvas units.</summary>
    public float Shift { get => shift; set => Set(ref shift, value); }

    /// <summary>How much of a scrolling line is out of sight.</summary>
    public float Excess
    {
        get
        {
            LayOut();
            return isTooLong ? lines.Width - UiRect.Size.X : 0;
        }
    }

    private void LookForRoom()
    {
        bool wasTooLong = isTooLong;
        isTooLong = overflow == TextOverflow.Scroll && lines.Width > UiRect.Size.X + 1;
        if (isTooLong || wasTooLong) LengthChanged?.Invoke(this);
    }

    /// <summary>Letters may reach above and below the rectangle, but not out at its sides.</summary>
    private void ClipSides(Pen pen) => pen.Clip(new(0, -fittedSize, UiRect.Size.X, UiRect.Size.Y + 2 * fittedSize));
}
