namespace Kr;

/// <summary>The kind of place that cargo needs to be loaded.</summary>
public enum KrCargoAreaType
{
    CargoArea = 1,
    CargoFrameWoodWall = 2,
    CargoFrameConcreteWall = 3,
    CargoFrameCableDrumSmall = 4,
    CargoFrameCableDrumLarge = 5,
}
