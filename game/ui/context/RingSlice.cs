namespace Kr.UI;

/// <summary>One part of a ring of buttons. All parts fill the same square; each is drawn and met only in its own eighth.</summary>
public sealed class RingSlice : Graphic
{
    public const float Inner = 128, Outer = 306, Lifted = 16;

    private const float Half = 360f / 16, Gap = 1.1f;

    private Sprite? icon;
    private bool isChosen, isWanted, isFaint;

    /// <summary>0 at the top, then clockwise.</summary>
    public int Place { get; set; }

    public Sprite? Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>A chosen part is larger and a little brighter.</summary>
    public bool IsChosen { get => isChosen; set => Set(ref isChosen, value); }

    /// <summary>Only what a hint asks for is yellow: it catches the eye first, wherever the mouse rests.</summary>
    public bool IsWanted { get => isWanted; set => Set(ref isWanted, value); }

    public bool IsFaint { get => isFaint; set => Set(ref isFaint, value); }

    protected override float Overhang => Lifted;

    /// <summary>What is wanted pulses, and is yellow all the time.</summary>
    internal Color Surface
    {
        get
        {
            const float Yellow = 0.6f, Brighter = 0.3f;
            Color plain = isWanted ? Color.Mix(Color, Palette.Yellow, Yellow) : Color;
            return isChosen ? Color.Mix(plain, Color.White, Brighter) : plain;
        }
    }

    protected override void OnPaint(Pen pen)
    {
        float x = pen.Area.MiddleX, y = pen.Area.MiddleY, outer = Outer + (isChosen ? Lifted : 0), middle = Place * 45;
        pen.Slice(x, y, Inner, outer, middle - Half + Gap, middle + Half - Gap, Surface);
        if (icon is null) return;
        var (sin, cos) = MathF.SinCos(middle * MathF.PI / 180);
        float radius = (Inner + outer) / 2 + 4;
        pen.Icon(icon, x + sin * radius, y - cos * radius, isChosen ? 92 : 76,
            isFaint ? Palette.Text.WithAlpha(0.31f) : isWanted ? Palette.OnYellow : Palette.Text);
    }

    public override bool IsHitAt(Vector2 local)
    {
        float distance = local.Length();
        if (distance is < Inner or > Outer + Lifted) return false;
        float angle = MathF.Atan2(local.X, local.Y) * (180 / MathF.PI);
        return MathF.Abs(Turn.Difference(Place * 45, angle)) <= Half;
    }
}
