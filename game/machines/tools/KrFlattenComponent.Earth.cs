using Kr.Scene.Terrain;

namespace Kr.MachineSystem;

// What becomes of the earth before and behind the blade. None is made or lost: what was taken and not laid yet stays with its point.
public partial class KrFlattenComponent
{
    /// <summary>Metres of height that are not worth the work.</summary>
    private const float Crumb = 0.001f, ThinCut = 0.01f;

    /// <summary>So many texels before the blade the heap leans against it and may stand steeply.</summary>
    private const int Leaning = 3;

    /// <summary>Points at each end of the blade that lie within a texel and a half of it.</summary>
    private const int EndPoints = 2;

    /// <summary>Texels across the bank beside the track, and metres by which each stands above the one before.</summary>
    private const int BankWidth = 11;
    private const float BankSlope = 0.12f;

    private const TerrainDataState Leans = TerrainDataState.QUAD_STEEPNESS | TerrainDataState.HARDCORE_STEEPNESS;

    /// <summary>
    /// Metres by which a blade can leave the ground higher than it is so many texels behind its edge. A machine that rears up in its heap
    /// would otherwise fill the room below its blade, stand higher on that, and rear up still more.
    /// </summary>
    private const float HighestStep = 0.3f;
    private const int StepLength = 4;

    /// <summary>Metres of height on one texel that each point carries.</summary>
    private float[] differences = [];

    /// <summary>The number of <see cref="KrTerrain.Shapings"/> that the blade has seen.</summary>
    private int shapings;

    /// <summary>Metres from the edge back to the tracks, and by which earth there may stand above the plane that they run on.</summary>
    private const float ToTracks = 1.6f, RunsOver = 0.05f;

    /// <summary>The point has cut since it last smoothed.</summary>
    private bool[] smoothen = [];

    /// <summary>Texels over which earth is spread.</summary>
    private int steps;

    /// <summary>Whoever cleared the ground took this earth along. Laid there now, it would be a heap out of nothing.</summary>
    private void ForgetCarried()
    {
        shapings = KrTerrain.Shapings;
        Array.Clear(differences);
    }

    private void Cut(float way)
    {
        // A sixtieth of a second is the frame for which the multiplier was found.
        float speed = Clock.Delta > 0 ? way / Clock.Delta / 60 : 0;
        int offset = Math.Min((int)(speed * speedToOffsetMultiplier), Leaning);
        for (int i = 0; i < points.Length; i++) CutAt(i, offset);
        if (holdsLevel && IsDown) TakeAlongRidge();
    }

    /// <summary>
    /// A blade that comes down in a heap leaves a ridge between itself and the tracks, which would rear up on it and stick. The blade takes
    /// it along.
    /// </summary>
    private void TakeAlongRidge()
    {
        var tracks = new LevelPlane(machine.MainTransform!);
        float left = MathF.Max(Height, 0) + RunsOver; // a blade that is held a little higher leaves as much on purpose
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 front = Transform.ToWorldPoint(points[i]);
            float edge = EdgeAt(i, front);
            for (float back = Texel; back < ToTracks; back += Texel)
            {
                Vector3 point = front - ahead * back;
                KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(point);
                if (!at.terrain || IsUndiggable(at)) continue;
                float ridge = HeightOf(at) - MathF.Max(edge, tracks.HeightAt(point) + left);
                if (ridge > 0) differences[i] -= Change(at, -ridge, at.terrain.GetSurfaceType(at.x, at.y));
            }
        }
    }

    private void CutAt(int i, int offset)
    {
        Vector3 point = Transform.ToWorldPoint(points[i]);
        KrTerrainTextureIndex here = KrTerrainManager.GetStaticTerrainTextureIndices(point);
        if (!here.terrain) return;
        float ground = HeightOf(here), edge = EdgeAt(i, point), behind = GroundAt(point - ahead * (StepLength * Texel), edge);
        edge = MathF.Min(edge, MathF.Max(ground, behind + HighestStep));
        float wall = MathF.Max(FirmAt(point), MathF.Max(FirmAt(point + ahead * (5 * Texel)), FirmAt(point + ahead * (9 * Texel))));
        if (wall > edge + maxHeight)
        {
            pointsAtWall++;
            return;
        }

        float cut = ground - edge;
        if (cut <= ThinCut && differences[i] <= ThinCut) return;
        smoothen[i] = true;
        if (IsUndiggable(here))
        {
            hitUndiggable |= IsDownAt(here, edge);
            return;
        }
        GroundType material = here.terrain.GetSurfaceType(here.x, here.y);
        if (cut > 0) differences[i] -= Change(here, -cut, material);
        else Lay(i, here, -cut, material);
        here.TopTerrain!.RemoveStateAtTextureIndex(here.x, here.y, TerrainDataState.HARDCORE_STEEPNESS, false);
        here.TopTerrain!.AddStateAtTextureIndex(here.x, here.y, TerrainDataState.QUAD_STEEPNESS, false);
        Spread(i, here, point, edge, offset, material);
        if (differences[i] > Crumb) PushAside(i, point, edge, material);
        hasCut = true;
    }

    /// <summary>A raised blade passes over firm ground, also while it still carries earth that it could not lay.</summary>
    private static bool IsDownAt(in KrTerrainTextureIndex at, float edge) => edge < HeightOf(at) + ThinCut;

    /// <summary>How high earth stands a metre before the edge, as a share of a full heap. A blade that rests has its load, too.</summary>
    private float FindLoad()
    {
        const int Ahead = 5;
        if (onlyFlatten || !onSite) return 0;
        float heaped = 0;
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 point = Transform.ToWorldPoint(points[i]);
            float edge = EdgeAt(i, point);
            heaped += Math.Clamp((GroundAt(point + ahead * (Ahead * Texel), edge) - edge) / HighestAt(Ahead), 0, 1);
        }
        return heaped / points.Length;
    }

    /// <summary>Metres above the edge that a full blade's heap has so many texels ahead.</summary>
    private float HighestAt(int texels) => maxHeight * (1 - (float)texels / (steps + 1));

    /// <summary>Lays thin portions further and further ahead until nothing is left or the heap is full.</summary>
    private void Spread(int i, KrTerrainTextureIndex last, Vector3 point, float edge, int offset, GroundType material)
    {
        for (int j = 1; j <= steps && differences[i] > Crumb; j++)
        {
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(point + ahead * ((offset + j) * Texel));
            if (!at.terrain || at == last) continue;
            if (IsUndiggable(at))
            {
                hitUndiggable |= IsDownAt(at, edge);
                return;
            }
            last = at;
            float room = edge + HighestAt(j) - HeightOf(at);
            if (room > Crumb) Shape(at, Lay(i, at, MathF.Min(spreadAmount, room), material), leans: j + offset <= Leaning);
        }
    }

    private static void Shape(in KrTerrainTextureIndex at, float laid, bool leans)
    {
        KrTerrain top = at.TopTerrain!;
        if (laid > 0.05f) top.AddStateAtTextureIndex(at.x, at.y, TerrainDataState.TOUCHED, false);
        if (leans) top.AddStateAtTextureIndex(at.x, at.y, Leans, false);
        else
        {
            top.RemoveStateAtTextureIndex(at.x, at.y, Leans, false);
            top.SmoothHeightAtTextureIndex(at.x, at.y, 0.5f, false);
        }
    }

    /// <summary>
    /// What finds no room before the blade wanders to its nearer end, and there it stays behind as a bank beside the track.
    /// </summary>
    private void PushAside(int i, Vector3 point, float edge, GroundType material)
    {
        int outward = i * 2 < points.Length ? -1 : 1, next = i + outward;
        if (next >= 0 && next < points.Length)
        {
            differences[next] += differences[i];
            differences[i] = 0;
            return;
        }
        // Each texel may stand only a little higher than the one nearer to the blade, otherwise the bank would fall back into the track.
        Vector3 aside = new Vector3(ahead.Z, 0, -ahead.X) * outward;
        float inner = GroundAt(point + (aside * 1.5f + ahead) * Texel, edge);
        for (int j = 2; j <= BankWidth && differences[i] > Crumb; j++)
        {
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(point + (aside * (j + 0.5f) + ahead) * Texel);
            if (!at.terrain || IsUndiggable(at)) continue;
            float room = inner + BankSlope - HeightOf(at);
            if (room > Crumb) Shape(at, Lay(i, at, room, material), leans: false);
            inner = HeightOf(at);
        }
    }

    /// <summary>Leaves a smooth surface behind the blade. At its ends that would pull the sides of the track into it.</summary>
    private void Smooth()
    {
        for (int i = EndPoints; i < points.Length - EndPoints; i++)
        {
            Vector3 point = Transform.ToWorldPoint(points[i]);
            KrTerrainTextureIndex here = KrTerrainManager.GetStaticTerrainTextureIndices(point);
            if (!here.terrain) continue;
            bool isRough = smoothen[i] || HeightOf(here) - EdgeAt(i, point) > ThinCut;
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

    /// <summary>Without the blade that it leant on, the heap falls down to its own slope.</summary>
    private void LeaveHeap()
    {
        // What the ends of the blade have gathered would otherwise become two pillars.
        if (machine.IsInReverse) differences.AsSpan().Fill((float)(Carried / (Texel * Texel)) / differences.Length);
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 point = Transform.ToWorldPoint(points[i]);
            for (int j = 0; j <= Leaning + 1; j++) LetFall(point + ahead * (j * Texel));
            if (machine.IsInReverse && differences[i] > Crumb) LeaveCarried(i, point);
        }
    }

    /// <summary>
    /// What the blade still had before it stays there when it backs up, as a heap that falls off ahead. Carried along unseen, it would come
    /// to lie anywhere.
    /// </summary>
    private void LeaveCarried(int i, Vector3 point)
    {
        int reach = 2 * steps;
        float highest = 2 * differences[i] / (reach + 1);
        for (int j = 1; j <= reach; j++)
        {
            KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(point + ahead * ((Leaning + j) * Texel));
            if (!at.terrain || IsUndiggable(at)) continue;
            Shape(at, Lay(i, at, highest * (1 - j / (reach + 1f)), at.terrain.GetSurfaceType(at.x, at.y)), leans: false);
        }
    }

    /// <summary>A blade that turns passes by what leant on its ends. Pillars would be left there.</summary>
    private void LeaveSides()
    {
        Vector3 aside = new Vector3(ahead.Z, 0, -ahead.X) * Texel;
        for (int j = 1; j <= Leaning; j++)
            for (int behind = 0; behind < 2; behind++)
            {
                LetFall(Transform.ToWorldPoint(points[0]) - aside * j - ahead * (behind * Texel));
                LetFall(Transform.ToWorldPoint(points[^1]) + aside * j - ahead * (behind * Texel));
            }
    }

    private static void LetFall(Vector3 place)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
        if (!at.terrain || (at.terrain.GetTopStateAtTextureIndex(at.x, at.y) & TerrainDataState.HARDCORE_STEEPNESS) == 0) return;
        at.terrain.RemoveStateAtTextureIndex(at.x, at.y, Leans, false);
        at.terrain.SmoothHeightAtTextureIndex(at.x, at.y, 0.1f, true);
    }

    /// <summary>Lays what the point carries, up to a height; gives what was laid.</summary>
    private float Lay(int i, in KrTerrainTextureIndex at, float most, GroundType material)
    {
        float laid = Change(at, MathF.Min(most, differences[i]), material);
        differences[i] -= laid;
        return laid;
    }

    /// <summary>Only what the ground reports as changed has changed: it may stop at a mission's target.</summary>
    internal static float Change(in KrTerrainTextureIndex at, float delta, GroundType material)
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

    private static float FirmAt(Vector3 place)
    {
        KrTerrainTextureIndex at = KrTerrainManager.GetStaticTerrainTextureIndices(place);
        return at.terrain ? at.terrain.GetFirmHeightAtIndex(at.x, at.y) : float.MinValue;
    }

    private static bool IsUndiggable(in KrTerrainTextureIndex at) =>
        (at.TopTerrain!.GetTopStateAtTextureIndex(at.x, at.y) & TerrainDataState.UNDIGABLE) != 0;
}
