namespace Kr.UI;

/// <summary>Makes the commonest animation: a group that is seen in some states and not in others.</summary>
public static class Fading
{
    /// <summary>The three shares say how clear the group is in its default, highlighted and disabled state.</summary>
    public static KrUIAnimationControl On(CanvasGroup group, float normal, float highlight = 1, float disabled = 0,
        float seconds = Motion.Page)
    {
        group.Alpha = normal;
        KrUIAnimationControl control = group.Object.Add<KrUIAnimationControl>(c =>
        {
            c.duration = seconds;
            c.canvasAnimations = [new KrUIAnimationCanvasGroup { cGroup = group, highlightAlpha = highlight, disabledAlpha = disabled }];
        });
        control.Init();
        return control;
    }
}
