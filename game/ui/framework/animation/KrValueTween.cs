namespace Kr.UI;

public enum TweenState { Running = 0, Paused = 1, Stopped = 2 }

/// <summary>A value on its way from one to another, moved on by its owner.</summary>
public sealed class KrValueTween<T>(Func<T, T, float, T> mix) where T : struct
{
    private T from, to;
    private float duration, elapsed;
    private Func<float, float> ease = Ease.Sine;

    public TweenState State { get; private set; } = TweenState.Stopped;

    public T Value { get; private set; }

    public void Start(T from, T to, float duration, Func<float, float> ease)
    {
        this.from = from;
        this.to = to;
        this.duration = duration;
        this.ease = ease;
        elapsed = 0;
        State = TweenState.Running;
        Value = from;
    }

    public void Update(float seconds)
    {
        if (State != TweenState.Running) return;
        elapsed += seconds;
        if (elapsed >= duration) Complete();
        else Value = mix(from, to, ease(elapsed / duration));
    }

    /// <summary>Jumps to the end of the change.</summary>
    public void Complete()
    {
        State = TweenState.Stopped;
        Value = to;
    }
}
