using Kr.Debugging;
using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// The hole. What is round it is made to stand upright, so that the hole stays open.
public partial class KrDrillingComponent
{
    private const TerrainDataState Bored = TerrainDataState.TOUCHED | TerrainDataState.EXCAVATED,
        Stands = TerrainDataState.QUAD_STEEPNESS | TerrainDataState.HARDCORE_STEEPNESS;

    /// <summary>Texels beyond the hole that are looked at.</summary>
    private const int Margin = 10;

    private const float Column = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Row = 0.195f;

    /// <summary>Metres that a strength of 1 bites with each texel of the hole's edge.</summary>
    private const float BiteDepth = 0.016f * 0.2f;

    /// <summary>The edge of the hole is churned up, so many times as far out as earth is taken.</summary>
    private const float Churned = 1.8f;

    /// <summary>Takes one layer out of the hole. The auger gains what the ground loses.</summary>
    public void SetTerrainHeight(Vector3 position, int size, float strength)
    {
        int half = size / 2;
        float depth = strength * BiteDepth * size;
        for (int column = -half - Margin; column < half + Margin; column++)
            for (int row = -Margin; row < size + Margin; row++)
            {
                Vector3 place = Sample(position, column, row);
                bool isInHole = Math.Abs(column) <= half && Math.Abs(row) <= half && KrUtil.InRadius(place, position, distance);
                if (isInHole) Bite(place, depth);
                if (isInHole || KrUtil.InRadius(place, position, Churned * distance))
                    KrTerrainManager.AddStateAtWorldPosition(place, Bored, true);
                else KrDebugDraw.Sphere(place, 0.2f, Color.White, debugDraw);
                KrTerrainManager.AddStateAtWorldPosition(place, Stands, true);
            }
        KrDebugDraw.Sphere(position, 0.1f, new Color(1, 0, 1), debugDraw);
    }

    private void Bite(Vector3 place, float depth)
    {
        float change = KrTerrainManager.SetHeightDeltaAtWorldPosition(place, -depth, false);
        if (KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell))
            CurrentFillAmount = fillAmount - change * cell.HeightToVolumeMultiplier;
        KrDebugDraw.Sphere(place, 0.2f, new Color(1, 0, 0), debugDraw);
    }

    /// <summary>The auger is in the ground while its tip is lower than what lies round the hole.</summary>
    public void CheckInTerrain(Vector3 checkPosition, int size) => IsInTerrain = IsBelowGround(checkPosition, size);

    private static bool IsBelowGround(Vector3 position, int size)
    {
        if (!KrTerrainManager.GetAnyTerrainAtWorldPosition(position)) return false;
        int half = size / 2;
        for (int column = -half - Margin; column < half + Margin; column++)
            for (int row = -Margin; row < size + Margin; row++)
                if ((Math.Abs(column) > half || Math.Abs(row) > half) && Sample(position, column, row).Y > position.Y) return true;
        return false;
    }

    private static Vector3 Sample(Vector3 middle, int column, int row)
    {
        var place = new Vector3(middle.X + column * Column, middle.Y, middle.Z + row * Row);
        return place with { Y = KrTerrainManager.GetTerrainHeightAtPosition(place) };
    }
}
