namespace Kr.UI;

/// <summary>A disc that the pointer meets only where it is seen.</summary>
public sealed class RoundPlate : Graphic
{
    protected override void OnPaint(Pen pen) => pen.Disc(pen.Area.MiddleX, pen.Area.MiddleY, pen.Area.Width / 2, pen.Color);

    public override bool IsHitAt(Vector2 local) => (local - UiRect.Local.Center).LengthSquared() <= UiRect.Size.X * UiRect.Size.X / 4;
}
