namespace Kr.VisualFx;

/// <summary>One side of the weather, from 0 to 1: drifts by itself and follows a spell of weather while there is one.</summary>
public abstract class KrAtmosphereValue
{
    public float intensity;

    protected KrAtmosphereSequence? activeAtmosphereSequence;

    /// <summary>The spell of weather to follow; null lets the value drift.</summary>
    public KrAtmosphereSequence? AtmosphereSequence { set => activeAtmosphereSequence = value; }

    /// <summary>Called in each frame. Weather time counts days.</summary>
    [Unused] public abstract void Update(float deltaTime, float weatherTime);

    /// <summary>Blends the value's own drift with what the spell wants.</summary>
    protected float Follow(float own, float wanted) => float.Lerp(own, wanted, activeAtmosphereSequence!.Effect);
}
