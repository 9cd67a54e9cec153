namespace Kr;

/// <summary>Watches the player's pointers for one kind of movement.</summary>
public abstract class KrGesture
{
    /// <summary>Called once per frame.</summary>
    public abstract void Look(KrPointers pointers);
}
