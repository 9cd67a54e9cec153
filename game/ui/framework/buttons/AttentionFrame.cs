/*
 * Builds a frame that is invisible at rest, and a KrUIAnimationControl on the control itself that
 * fades it in and out. Each call adds another frame, so KrUIButton.Attention keeps the result.
 */
namespace Kr.UI;

/// <summary>A yellow frame around a control that the player should look at.</summary>
internal static class AttentionFrame
{
    public static KrUIAnimationControl On(Selectable control)
    {
        Image frame = control.Object.AddChild<Image>("Attention");
        frame.UiRect.Stretch(-9, -9, -9, -9);
        frame.IsPointerTarget = false;
        frame.Outline = 5;
        // A plate with corner 12 gives 20; without an Image, Kit.Corner is the base.
        frame.Corner = (control.Object.Get<Image>() is { } plate ? plate.Corner : Kit.Corner) + 8;
        // Transparent before Init, which takes this colour as the default look.
        frame.Color = Palette.Yellow.WithAlpha(0);
        frame.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        var animation = new KrUIAnimationColor { graphic = frame, highlightColor = Palette.Yellow, disabledColor = frame.Color };
        KrUIAnimationControl made = control.Object.Add<KrUIAnimationControl>(c =>
        {
            c.colorAnimations = [animation];
            // Sets only the pulse; other changes keep the control's own duration.
            c.pingPongDuration = Motion.Highlight;
        });
        made.Init();
        return made;
    }
}
