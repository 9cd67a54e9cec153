namespace Kr.UI;

/// <summary>A yellow frame around a control that the player should look at.</summary>
internal static class AttentionFrame
{
    public static KrUIAnimationControl On(Selectable control)
    {
        Image frame = control.Object.AddChild<Image>("Attention");
        frame.UiRect.Stretch(-9, -9, -9, -9);
        (frame.IsPointerTarget, frame.Outline, frame.Corner, frame.Color) = (false, 5, Kit.Corner + 8, Palette.Yellow.WithAlpha(0));
        frame.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        var animation = new KrUIAnimationColor { graphic = frame, highlightColor = Palette.Yellow, disabledColor = frame.Color };
        KrUIAnimationControl made = control.Object.Add<KrUIAnimationControl>(c => (c.colorAnimations, c.pingPongDuration) = ([animation], Motion.Highlight));
        made.Init();
        return made;
    }
}
