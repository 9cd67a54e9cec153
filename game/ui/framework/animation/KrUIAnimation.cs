namespace Kr.UI;

/// <summary>Moves some properties of one component between the looks of an element's states.</summary>
public abstract partial class KrUIAnimation
{
    /// <summary>Transition is only ever where an element is, never where it is sent.</summary>
    public enum State { Default = 0, Transition = 1, Highlight = 2, Disabled = 3 }

    public enum AnimationType { Color = 0, Transform = 1, Canvas = 2, FillAmount = 3, RectTransform = 4, LayoutElement = 5 }

    /// <summary>True if the animation keeps its own duration when it is part of an animation control.</summary>
    [Unused] public bool useCustomDuration;

    /// <summary>Seconds, for a start without a duration. A control runs all its animations for the same time.</summary>
    public float duration;

    private List<Property>? properties;

    [Unused] public abstract AnimationType AniType { get; }

    /// <summary>All properties run for the same time, so the first speaks for all. Without any the animation is always over.</summary>
    public TweenState TweenState => Properties.Count == 0 ? TweenState.Stopped : Properties[0].State;

    /// <summary>The component that is animated.</summary>
    protected abstract EngineObject? Target { get; }

    private List<Property> Properties => properties ??= [.. FindProperties()];

    /// <summary>The properties that are switched on, in the order in which they are written.</summary>
    private protected abstract IEnumerable<Property> FindProperties();

    /// <summary>Takes the values that the component has now as those of the default state.</summary>
    public abstract void StoreDefaultValues();

    public void SetupAnimation(float duration)
    {
        if (!useCustomDuration) this.duration = duration;
        InitAnimation();
    }

    public virtual void InitAnimation()
    {
        StoreDefaultValues();
        properties = [.. FindProperties()];
    }

    [Unused] public void StartAnimation(State targetState) => StartAnimation(targetState, duration);

    /// <summary>Always starts from what is seen now, so one motion goes smoothly over into the next.</summary>
    public void StartAnimation(State targetState, float duration)
    {
        if (targetState == State.Transition) return;
        foreach (Property property in Properties) property.Start(targetState, duration);
    }

    public void UpdateAnimation(float elapsedTime)
    {
        foreach (Property property in Properties) property.Update(elapsedTime);
    }

    public void StopAnimation(State endState)
    {
        foreach (Property property in Properties) property.Complete();
        SetValues(endState);
    }

    public void SetValues(State targetState)
    {
        if (targetState == State.Transition) return;
        foreach (Property property in Properties) property.Set(targetState);
    }

    /// <summary>Checks the set-up: true, with a line in the log, if there is nothing to animate.</summary>
    public bool IntegrityTest()
    {
        if (Target != null) return false;
        Log.Error($"Animation {GetType().Name} has wrong setup");
        return true;
    }

    private protected static T Choose<T>(State state, T normal, T highlight, T disabled) => state switch
    {
        State.Highlight => highlight,
        State.Disabled => disabled,
        _ => normal,
    };
}
