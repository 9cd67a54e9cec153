namespace Kr.Engine;

/// <summary>Fades a branch of the interface as one, and switches its controls and its hold on the pointer.</summary>
public sealed class CanvasGroup : UiComponent
{
    private float alpha = 1;
    private bool interactable = true;

    public float Alpha
    {
        get => alpha;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (alpha == value) return;
            alpha = value;
            UiRect.MarkBranch();
        }
    }

    /// <summary>Off: all controls below act as if they were disabled.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value) return;
            interactable = value;
            Selectable.GroupChanged(UiRect);
        }
    }

    /// <summary>It is faded while something behind it has to be seen: then nobody has to read its texts.</summary>
    public bool GivesWay { get; set; }

    /// <summary>Off: the pointer goes through to what lies behind.</summary>
    public bool BlocksPointer { get; set; } = true;

    /// <summary>Groups above this one have no effect below it.</summary>
    public bool IgnoresParents
    {
        get;
        set
        {
            field = value;
            UiRect.MarkBranch();
        }
    }

    /// <summary>What all groups from this rectangle up leave of a thing's colour.</summary>
    internal static float AlphaAt(UiRect? rect)
    {
        float alpha = 1;
        for (; rect is not null; rect = rect.ParentRect)
        {
            CanvasGroup? group = rect.Group;
            if (!group) continue;
            alpha *= group.alpha;
            if (group.IgnoresParents) break;
        }
        return alpha;
    }

    internal static bool IsInteractableAt(UiRect? rect)
    {
        for (; rect is not null; rect = rect.ParentRect)
        {
            CanvasGroup? group = rect.Group;
            if (!group) continue;
            if (!group.interactable) return false;
            if (group.IgnoresParents) break;
        }
        return true;
    }

    internal static bool BlocksPointerAt(UiRect? rect)
    {
        for (; rect is not null; rect = rect.ParentRect)
        {
            CanvasGroup? group = rect.Group;
            if (!group) continue;
            if (!group.BlocksPointer) return false;
            if (group.IgnoresParents) break;
        }
        return true;
    }

    protected internal override void OnEnable() => Attach(this);

    protected internal override void OnDisable() => Attach(null);

    private void Attach(CanvasGroup? group)
    {
        UiRect.Group = group;
        UiRect.MarkBranch();
        Selectable.GroupChanged(UiRect);
    }
}
