namespace Kr.VisualFx;

/// <summary>One side of the weather, from 0 to 1: drifts by itself and follows a spell of weather while there is one.</summary>
public abstract class KrAtmosphereValue
{
    public float intensity;

    protected KrAtmosphereSequence? activeAtmosphereSequence;

    /// <summary>The spell that it follows; null lets it drift.</summary>
    public KrAtmosphereSequence? AtmosphereSequence { set => activeAtmosphereSequence = value; }

    /// <summary>Weather time counts days.</summary>
    public abstract void Update(float deltaTime, float weatherTime);

    /// <summary>From its own drift towards what the spell wants.</summary>
    protected float Follow(float own, float wanted) => float.Lerp(own, wanted, activeAtmosphereSequence!.Effect);
}
