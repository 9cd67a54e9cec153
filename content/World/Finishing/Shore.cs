namespace Kr.Content.World.Finishing;

/// <summary>What lies along a pond.</summary>
internal enum Shore
{
    Pebbles,

    /// <summary>It grows down to the water, over a bed as dark as that.</summary>
    Grass,
}
