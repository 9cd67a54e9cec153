using Kr.Localization;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>
/// Tells the driver of a boom with many arms why it doesn't obey. Either the first arm has to be raised before the others, or one of them
/// touches something: that turns red, and the control is named that frees it.
/// </summary>
public sealed class KrBoomGuide : KrMachineComponent
{
    /// <summary>Seconds for which a part is pushed before it is judged, and from one word to the next.</summary>
    private const float Patience = 0.7f, Pause = 5;

    /// <summary>Share of its way that a part goes meanwhile, even when it has only just begun to move.</summary>
    private const float LeastWay = 0.004f;

    /// <summary>Share of a part's way before each end, where it comes to rest.</summary>
    private const float End = 0.05f;

    /// <summary>The turret and the arms, each carried by the one before.</summary>
    public KrMovementComponent[] parts = [];

    private KrMovementComponent? pushed;
    private float pushedFrom, seconds;

    private KrMovementComponent FirstArm => parts[1];

    public override void UpdateComponent()
    {
        if (machine != KrMachineManager.CurrentMachine) return;
        KrMovementComponent? now = Array.Find(parts, static part => part.Push != 0);
        if (now != pushed) Watch(now, 0);
        if (!pushed) return;
        seconds += Clock.Delta;
        if (seconds < Patience) return;
        bool isHeld = MathF.Abs(pushed.state - pushedFrom) < LeastWay && !IsAtEnd(pushed, pushed.Push > 0);
        Watch(pushed, isHeld && TellWhy(pushed) ? -Pause : 0);
    }

    private void Watch(KrMovementComponent? part, float since)
    {
        pushed = part;
        pushedFrom = part ? part.state : 0;
        seconds = since;
    }

    private static bool IsAtEnd(KrMovementComponent part, bool extends) =>
        part.HasLimits && (extends ? part.state > 1 - End : part.state < End);

    private bool TellWhy(KrMovementComponent held)
    {
        if (!held.canMoveComponent)
        {
            if (!held.IsAutoMoving) Tell(KrText.boomFirstArm, FirstArm, extends: true);
            return !held.IsAutoMoving;
        }
        if (FindWayOut() is not { } way) return false;
        Tell(KrText.boomTouches, way.Part, way.Extends);
        if (!KrVisualFxSystem.Instance) return true;
        foreach (KrMovementComponent part in parts)
            if (part.Touch is not null)
                KrVisualFxSystem.Instance.RegisterComponentHighlightMesh(part.HighlightMesh, KrHighlightControl.HighlightColor.Red);
        KrVisualFxSystem.Instance.ActivateComponentHighlighting();
        return true;
    }

    private static void Tell(KrText text, KrMovementComponent part, bool extends) => KrUIWindowController.ShowMessageWindow(
        new(text.Translate(part.PictureOfControl(extends)), 4, 0, soundOnOpen: true));

    /// <summary>The part that leads the boom away from all that it touches, and whether it has to extend. Null when it is free.</summary>
    public (KrMovementComponent Part, bool Extends)? FindWayOut()
    {
        (KrMovementComponent, bool)? best = null;
        float most = float.MinValue;
        for (int i = 0; i < parts.Length; i++)
            foreach (bool extends in (ReadOnlySpan<bool>)[true, false])
            {
                if (!parts[i].canMoveComponent || IsAtEnd(parts[i], extends)) continue;
                if (LeastGap(i, extends) is not { } gap || gap <= most) continue;
                most = gap;
                best = (parts[i], extends);
            }
        return best;
    }

    /// <summary>Metres by which the nearest of all places that touch comes free, for each radian. Null when nothing touches.</summary>
    private float? LeastGap(int moved, bool extends)
    {
        float? least = null;
        for (int i = 0; i < parts.Length; i++)
        {
            if (parts[i].Touch is not { } touch) continue;
            float gap = i < moved ? 0 : Vector3.Dot(parts[moved].WayOf(touch.Point), touch.Normal) * (extends ? 1 : -1);
            least = MathF.Min(gap, least ?? gap);
        }
        return least;
    }
}
