/*
 * Sets up a running terrain manager in the first save slot and gives derived tests short ways to
 * load, edit and measure cells. The constructor runs before each test and steps frames until the
 * managers report that they are ready. The helpers follow the links between layers, since a cell
 * is a stack of them.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Game.Tests;

/// <summary>A company with a site of cells at 50 m, and a terrain manager that runs.</summary>
public abstract class TerrainFixture : SaveFixture
{
    protected const float Ground = 50;

    protected TerrainFixture()
    {
        FastRandom.UsualSeed = 1; // no test depends on those before it
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("terrain").Add<KrTerrainManager>();
        Frames(8);
        Assert.True(KrManagerBase.AllManagersInitialized);
    }

    protected static KrTerrainManager Manager => KrTerrainManager.Instance;

    protected static KrTerrain Load(int x = 0, int y = 0) => Manager.LoadTerrain(x, y, 0, true, GroundType.SOIL, Ground, false);

    /// <summary>
    /// Edits go to the top layer of the stack; a type that differs from it can lay a new layer on
    /// top.
    /// </summary>
    protected static float Add(KrTerrain cell, int x, int y, float delta, GroundType type = GroundType.SOIL) =>
        cell.TopTerrain.SetHeightDeltaAtTextureIndex(x, y, delta, type, false);

    /// <summary>Metres over all texels, counted anew.</summary>
    protected static double Sum(params KrTerrain[] cells)
    {
        double sum = 0;
        // Upper layers hold their own thickness, so adding up the whole stack counts no metre
        // twice.
        foreach (KrTerrain cell in cells)
            for (KrTerrain? layer = cell.TopTerrain; layer; layer = layer.underlyingTerrain)
                foreach (KrEncodedTerrainDataValue texel in layer.encodedColorArray) sum += texel.height;
        return sum;
    }

    protected static List<GroundType> Layers(KrTerrain cell)
    {
        var found = new List<GroundType>();
        for (KrTerrain? layer = cell.BaseTerrain; layer; layer = layer.overlyingTerrain) found.Add(layer.groundType);
        return found;
    }

    /// <summary>
    /// The half steps lead to the middle of the texel rather than its corner.
    /// </summary>
    protected static Vector3 At(KrTerrain cell, int x, int y) =>
        cell.MinPosition + new Vector3(x + 0.5f, 0, y + 0.5f) * KrTerrainManager.SITE_TERRAIN_RESOLUTION;
}
