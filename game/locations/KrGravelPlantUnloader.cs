namespace Kr;

/// <summary>Pours gravel into the machine below it.</summary>
public partial class KrGravelPlantUnloader : KrGravelPlantArea
{
    /// <summary>The one that the player's machine stands under.</summary>
    public static KrGravelPlantUnloader? ActiveUnloader { get; private set; }

    public bool IsUnLoading { get; private set; }

    public void Unload(bool enable) => IsUnLoading = enable;
}
