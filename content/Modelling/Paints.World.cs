/*
 * Adds finishes for bridges, town signs, plants, old stone and garden soil to Paints, each naming
 * its surface kind because the default would be Paint.
 */
using Kr.Engine;

namespace Kr.Content.Modelling;

public static partial class Paints
{
    public static readonly Finish
        BridgeGreen = new(0x4F7468, SurfaceKind.Plastic), BridgeRed = new(0x7A3A2E, SurfaceKind.Plastic),
        TownSignYellow = new(0xD9A82A, SurfaceKind.Plastic), LeafWillow = new(0x7A8A56, SurfaceKind.Leaf),
        LeafBirch = new(0x7E9044, SurfaceKind.Leaf), LeafHeather = new(0x6C5866, SurfaceKind.Leaf),
        OldStone = new(0x8E8674, SurfaceKind.Stone), GardenSoil = new(0x5C4A3A, SurfaceKind.Earth);
}
