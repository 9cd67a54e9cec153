/*
 * Carries one animated value from what is seen now to its setting for a state. The untyped base
 * lets KrUIAnimation keep values of different types in one list; the generic class reaches the
 * component through delegates and leaves the timing to a tween.
 */
namespace Kr.UI;

public abstract partial class KrUIAnimation
{
    /// <summary>An animated value of the component, with its setting for each state.</summary>
    private protected abstract class Property
    {
        public abstract TweenState State { get; }

        public abstract void Start(State target, float duration);

        public abstract void Update(float seconds);

        public abstract void Complete();

        public abstract void Set(State target);
    }

    private protected sealed class Property<T>(Func<T> read, Action<T> write, Func<State, T> valueOf, Func<T, T, float, T> mix) : Property
        where T : struct
    {
        private readonly KrValueTween<T> tween = new(mix);

        public override TweenState State => tween.State;

        public override void Start(State target, float duration) => tween.Start(read(), valueOf(target), duration, Ease.Sine);

        public override void Update(float seconds)
        {
            tween.Update(seconds);
            write(tween.Value);
        }

        /// <summary>
        /// Ends the tween without writing to the component; StopAnimation calls Set afterwards for
        /// the final look.
        /// </summary>
        public override void Complete() { if (tween.State != TweenState.Stopped) tween.Complete(); }

        public override void Set(State target) => write(valueOf(target));
    }
}
