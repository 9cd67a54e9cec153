namespace Kr.UI;

/// <summary>A panel that turns faint while something that the player has to see hangs behind it. It still works.</summary>
public sealed class SeenThrough : UiComponent, IFrameHook
{
    /// <summary>What is left of the panel.</summary>
    internal float Faint { get; set; } = 0.3f;

    /// <summary>Seconds for which it stays faint: a sign bobs, and the panel would flicker with it.</summary>
    private const float StaysFaint = 1;

    private CanvasGroup group = null!;
    private double until;

    protected override void OnCreate()
    {
        group = Object.GetOrAdd<CanvasGroup>();
        group.GivesWay = true;
    }

    /// <summary>Levers hang on a corner that has no size of its own.</summary>
    internal bool Covers(Rect part)
    {
        if (UiRect.Size != Vector2.Zero) return Overlap(UiRect.OnScreen, part);
        for (int i = 0; i < UiRect.ChildCount; i++)
            if (UiRect.GetChild(i) is UiRect lever && lever.Object.ActiveSelf && Overlap(lever.OnScreen, part)) return true;
        return false;
    }

    private static bool Overlap(Rect a, Rect b) => a.X < b.XMax && a.XMax > b.X && a.Y < b.YMax && a.YMax > b.Y;

    /// <summary>For a moment. Whoever shows something behind it asks in each frame.</summary>
    internal void TurnFaint() => until = Clock.UnscaledNow + StaysFaint;

    void IFrameHook.OnFrame()
    {
        float goal = Clock.UnscaledNow < until ? Faint : 1;
        if (group.Alpha != goal) group.Alpha = KrMath.MoveTowards(group.Alpha, goal, Clock.UnscaledDelta / Motion.Hud);
    }
}
