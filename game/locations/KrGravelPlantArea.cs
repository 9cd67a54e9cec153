namespace Kr;

/// <summary>A part of a gravel plant that loads or unloads machines.</summary>
public abstract class KrGravelPlantArea : KrBehaviour
{
    /// <summary>The plant's location.</summary>
    public string gravelPlantUId = "";

    /// <summary>Ends what one company has begun.</summary>
    public virtual void Reset() { }
}
