using SkiaSharp;

namespace Kr.Engine;

/// <summary>Shows what lies below it only inside its rectangle. The pointer meets nothing outside either.</summary>
public class Mask : UiComponent
{
    private float corner;

    /// <summary>Radius of the corners; half the height makes the ends round.</summary>
    public float Corner
    {
        get => corner;
        set
        {
            corner = value;
            MarkBranch();
        }
    }

    /// <summary>The next mask above, set by the painter.</summary>
    internal Mask? Above;

    /// <summary>The pixels inside.</summary>
    internal SKRect BoundsOn(Canvas canvas) =>
        PaintItem.Project(canvas, UiRect, out SKMatrix matrix) ? matrix.MapRect(Inside) : SKRect.Empty;

    protected SKRect Inside => SKRect.Create(UiRect.Size.X, UiRect.Size.Y);

    /// <summary>Puts the mask in force until <see cref="End"/>.</summary>
    internal virtual void Begin(SKCanvas sheet, Canvas canvas)
    {
        sheet.Save();
        if (!PaintItem.Project(canvas, UiRect, out SKMatrix matrix)) return;
        SKMatrix before = sheet.TotalMatrix;
        sheet.Concat(matrix);
        if (corner <= 0) sheet.ClipRect(Inside, antialias: true);
        else
        {
            float radius = MathF.Min(corner, MathF.Min(UiRect.Size.X, UiRect.Size.Y) / 2);
            using var round = new SKRoundRect(Inside, radius);
            sheet.ClipRoundRect(round, antialias: true);
        }
        sheet.SetMatrix(before);
    }

    internal virtual void End(SKCanvas sheet, Canvas canvas) => sheet.Restore();

    protected void MarkBranch() { if (Object) UiRect.MarkBranch(); }

    protected internal override void OnResized() => MarkBranch();

    protected internal override void OnEnable() => Attach(this);

    protected internal override void OnDisable() => Attach(null);

    private void Attach(Mask? mask)
    {
        UiRect.Mask = mask;
        UiRect.MarkOrder();
        UiRect.MarkBranch();
    }
}
