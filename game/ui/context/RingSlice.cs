namespace Kr.UI;

/// <summary>One part of a ring of buttons. All parts fill the same square; each is drawn and met only in its own eighth.</summary>
public sealed class RingSlice : Graphic
{
    public const float Inner = 128, Outer = 306, Lifted = 16;

    private const float Half = 360f / 16, Gap = 1.1f;

    private Sprite? icon;
    private bool isChosen, isFaint;

    /// <summary>0 at the top, then clockwise.</summary>
    public int Place { get; set; }

    public Sprite? Icon { get => icon; set => Set(ref icon, value); }

    /// <summary>A chosen part is drawn in yellow.</summary>
    public bool IsChosen { get => isChosen; set => Set(ref isChosen, value); }

    public bool IsFaint { get => isFaint; set => Set(ref isFaint, value); }

    protected override float Overhang => Lifted;

    protected override void OnPaint(Pen pen)
    {
        float x = pen.Area.MiddleX, y = pen.Area.MiddleY, outer = Outer + (isChosen ? Lifted : 0), middle = Place * 45;
        pen.Slice(x, y, Inner, outer, middle - Half + Gap, middle + Half - Gap, isChosen ? Palette.Yellow : pen.Color);
        if (icon is null) return;
        var (sin, cos) = MathF.SinCos(middle * MathF.PI / 180);
        float radius = (Inner + outer) / 2 + 4;
        pen.Icon(icon, x + sin * radius, y - cos * radius, isChosen ? 92 : 76,
            isFaint ? Palette.Text.WithAlpha(0.31f) : isChosen ? Palette.OnYellow : Palette.Text);
    }

    public override bool IsHitAt(Vector2 local)
    {
        float distance = local.Length();
        if (distance is < Inner or > Outer + Lifted) return false;
        float angle = MathF.Atan2(local.X, local.Y) * (180 / MathF.PI);
        return MathF.Abs(Turn.Difference(Place * 45, angle)) <= Half;
    }
}
