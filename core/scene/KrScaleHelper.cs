namespace Kr;

/// <summary>Marks a part whose templates ask for a scale. Machines are built in their true size, so there is nothing to do.</summary>
[Unused]
public sealed class KrScaleHelper : KrBehaviour
{
    public void SetScale(float scaleFactor) { }
}
