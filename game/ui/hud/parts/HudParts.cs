namespace Kr.UI;

/// <summary>Small things that several parts of the HUD are made of.</summary>
internal static class HudParts
{
    /// <summary>A stroke through an icon.</summary>
    public static Sprite Stroke { get; } = Sprite.Drawn("Stroke", 48, 48, static pen =>
    {
        pen.Line(8, 40, 40, 8, Palette.Night, 10);
        pen.Line(8, 40, 40, 8, pen.Color, 5);
    });

    /// <summary>A yellow frame that pulses to draw the player's attention.</summary>
    public static KrUIAnimationControl Attention(Kit kit, Area at, float corner)
    {
        Image frame = kit.Plate(at.Inset(-9), Palette.Yellow.WithAlpha(0), corner + 9, "Attention");
        frame.Outline = 5;
        frame.IsPointerTarget = false;
        return frame.Object.Add<KrUIAnimationControl>(c =>
        {
            c.colorAnimations = [new() { graphic = frame, highlightColor = Palette.Yellow, disabledColor = frame.Color }];
            c.pingPongDuration = Motion.Highlight;
        });
    }

    /// <summary>A ring that fills clockwise from the top.</summary>
    public static Image Ring(Kit kit, float x, float y, float radius, float width, Color color)
    {
        Image ring = kit.Icon(Sprite.Drawn("Ring", 2 * radius, 2 * radius, pen => pen.Ring(radius, radius, radius, width, pen.Color)), x, y,
            2 * radius, color);
        ring.Kind = ImageKind.Filled;
        ring.FillMethod = FillMethod.Radial360;
        ring.FillOrigin = FillOrigin.Top;
        ring.FillAmount = 0;
        return ring;
    }

    /// <summary>A bar that fills from the left.</summary>
    public static Image Fill(Kit kit, Area at, Color color)
    {
        Image track = kit.Plate(at, Palette.Control, at.Height / 2, "Track");
        Image fill = kit.In(track, at).Plate(at, color, at.Height / 2, "Fill");
        fill.UiRect.Stretch();
        track.IsPointerTarget = false;
        fill.IsPointerTarget = false;
        fill.Kind = ImageKind.Filled;
        fill.FillMethod = FillMethod.Horizontal;
        fill.FillOrigin = FillOrigin.Left;
        fill.FillAmount = 0;
        return fill;
    }
}
