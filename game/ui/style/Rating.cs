namespace Kr.UI;

/// <summary>One to five of the same sign, the rest faint.</summary>
public sealed class Rating : Graphic
{
    private Sprite? sign;
    private int value, all = 5;

    public Sprite? Sign { get => sign; set => Set(ref sign, value); }

    public int Value { get => value; set => Set(ref this.value, value); }

    public int All { get => all; set => Set(ref all, value); }

    protected override void OnPaint(Pen pen)
    {
        float size = pen.Area.Height;
        for (int i = 0; i < all; i++)
            pen.Icon(sign, size / 2 + i * size * 1.12f, size / 2, size, i < value ? pen.Color : Palette.Edge);
    }
}
