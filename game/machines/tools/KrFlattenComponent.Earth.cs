using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// What becomes of the earth before and behind the blade. None is made or lost: what was taken and not laid yet stays with its point.
public partial class KrFlattenComponent
{
    /// <summary>Metres of height that are not worth the work.</summary>
    private const float Crumb = 0.001f, ThinCut = 0.01f;

    /// <summary>So many texels before the blade a heap leans against it and may stand steeply.</summary>
    private const int Leaning = 3;

    /// <summary>Points at each end of the blade past which the heap runs off.</summary>
    private const int OpenPoints = 2;

    /// <summary>Metres of height on one texel that each point carries.</summary>
    private float[] differences = [];

    /// <summary>The point has cut since it last smoothed.</summary>
    private bool[] smoothen = [];

    /// <summary>Texels over which earth is spread.</summary>
    private int steps;

    private void Cut(float way)
    {
        // A sixtieth of a second is the frame for which the multiplier was found.
        float speed = Clock.Delta > 0 ? way / Clock.Delta / 60 : 0;
        int offset = Math.Min((int)(speed * speedToOffsetMultiplier), Leaning);
        for (int i = 0; i < points.Length; i++) CutAt(i, offset);
    }

    private void CutAt(int i, int offset)
    {
        Vector3 point = Transform.ToWorldPoint(points[i]);
        KrTerrainTextureIndex here = KrTerrainManager.GetStaticTerrainTextureIndices(point);
        if (!here.terrain) return;
        float ground = HeightOf(here), edge = point.Y - PointHeight;
        float near = GroundAt(point + ahead * (5 * Texel), ground), far = GroundAt(point + ahead * (9 * Texel), ground);
        heaped += Math.Clamp((near - edge) / maxHeight, 0, 1);
        if (MathF.Max(near, far) > ground + maxHeight)
        {
            pointsAtWall++;
            return;
        }

        float cut = ground - edge;
        if (cut <= ThinCut && differences[i] <= ThinCut) return;
        smoothen[i] = true;
        if (IsUndiggable(here))
        {
            hitUndiggable = true;
            return;
        }
        GroundType material = here.terrain.GetSurfaceType(here.x, here.y);
        if (cut > 0) differences[i] -= Change(here, -cut, material);
        else Lay(i, here, -cut, material);
        here.terrain.AddStateAtTextureIndex(here.x, here.y, TerrainDataState.QUAD_STEEPNESS, false);
        Spread(i, point, ground, offset, material);
        hasCut = true;
    }

    /// <summary>Lays thin portions further and further ahead until nothing is left.</summary>
    private void Spread(int i, Vector3 point, float ground, int offset, GroundType material)
    {
        KrTerrainTextureIndex last = KrTerrainManager.GetStaticTerrainTextureIndices(point);
        for (int j = 0; j < steps && differences[i] > Crumb; j++)
        {
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(point + ahead * ((offset + j + 1) * Texel));
            if (!at.terrain || at == last) continue;
            if (IsUndiggable(at))
            {
                hitUndiggable = true;
                return;
            }
            last = at;
            float room = ground + maxHeight - HeightOf(at);
            if (room <= Crumb) break;
            float laid = Lay(i, at, MathF.Min(spreadAmount, room), material);
            Shape(at, laid, leans: j < Leaning && i >= OpenPoints && i < points.Length - OpenPoints);
        }
        if (differences[i] <= Crumb) return;
        KrTerrainTextureIndex top = KrTerrainManager.GetStaticTerrainTextureIndices(point + ahead * (Leaning * Texel));
        if (!top.terrain || IsUndiggable(top)) return;
        Lay(i, top, differences[i], material);
        top.TopTerrain!.RemoveStateAtTextureIndex(top.x, top.y, TerrainDataState.QUAD_STEEPNESS, false);
    }

    private static void Shape(in KrTerrainTextureIndex at, float laid, bool leans)
    {
        KrTerrain top = at.TopTerrain!;
        top.SmoothHeightAtTextureIndex(at.x, at.y, 0.5f, false);
        if (laid > 0.05f) top.AddStateAtTextureIndex(at.x, at.y, TerrainDataState.TOUCHED, false);
        if (leans) top.AddStateAtTextureIndex(at.x, at.y, TerrainDataState.QUAD_STEEPNESS, false);
        else top.RemoveStateAtTextureIndex(at.x, at.y, TerrainDataState.QUAD_STEEPNESS, false);
    }

    /// <summary>Leaves a smooth surface behind the blade.</summary>
    private void Smooth()
    {
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 point = Transform.ToWorldPoint(points[i]);
            KrTerrainTextureIndex here = KrTerrainManager.GetStaticTerrainTextureIndices(point);
            if (!here.terrain) continue;
            bool isRough = smoothen[i] || HeightOf(here) - (point.Y - PointHeight) > ThinCut;
            smoothen[i] = false;
            if (!isRough) continue;
            hasSmoothed = true;
            for (int behind = 3; behind > 0; behind--)
            {
                KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(point - ahead * (behind * Texel));
                if (!at.terrain) continue;
                at.terrain.SmoothHeightAtTextureIndex(at.x, at.y, 0.3f, true);
                at.terrain.AddStateAtTextureIndex(at.x, at.y, TerrainDataState.QUAD_STEEPNESS, false);
            }
        }
    }

    /// <summary>Lays what the point carries, up to a height; gives what was laid.</summary>
    private float Lay(int i, in KrTerrainTextureIndex at, float most, GroundType material)
    {
        float laid = Change(at, MathF.Min(most, differences[i]), material);
        differences[i] -= laid;
        return laid;
    }

    /// <summary>Only what the ground reports as changed has changed: it may stop at a mission's target.</summary>
    private static float Change(in KrTerrainTextureIndex at, float delta, GroundType material)
    {
        KrTerrain top = at.TopTerrain!;
        return top.SetHeightDeltaAtTextureIndex(at.x, at.y, delta, delta > 0 ? top.GetLaidType(at.x, at.y, material) : material, false);
    }

    private static float HeightOf(in KrTerrainTextureIndex at) => at.TopTerrain!.GetHeightAtIndex(at.x, at.y);

    private static float GroundAt(Vector3 place, float otherwise)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
        return at.terrain ? HeightOf(at) : otherwise;
    }

    private static bool IsUndiggable(in KrTerrainTextureIndex at) =>
        (at.TopTerrain!.GetTopStateAtTextureIndex(at.x, at.y) & TerrainDataState.UNDIGABLE) != 0;
}
