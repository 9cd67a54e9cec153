using Kr.Content.World;
using Kr.Scene.Terrain;

namespace Kr.Content.Missions;

/// <summary>
/// An arrow on the ground: from where a blade begins to push to where the earth belongs. It lies over bumps and heaps like a cloth, so that
/// none of them comes through.
/// </summary>
internal sealed class PushArrow
{
    /// <summary>
    /// Half widths in metres of its shaft and its head, and the lengths of head and rim. The driver has to judge the ground below it: the
    /// shaft is hardly more than a line.
    /// </summary>
    private const float SHAFT = 0.11f, HEAD = 0.8f, TIP = 1.5f, RIM = 0.06f;

    /// <summary>Metres by which it lies over the ground.</summary>
    private const float OVER_GROUND = 0.12f;

    /// <summary>Rows of corners along the shaft and the head, and corners in each.</summary>
    private const int SHAFT_ROWS = 48, HEAD_ROWS = 9, ACROSS = 5, CORNERS = (SHAFT_ROWS + HEAD_ROWS) * ACROSS;

    /// <summary>Blended over the colours of what is left to be done, which lie on the same ground.</summary>
    private static readonly Material paint = new("Unlit", "Push arrow") { Blend = Blend.Alpha, Queue = 3200, IsTwoSided = true };

    private static readonly Color32 yellow = new(255, 212, 0, 255), black = new(20, 20, 20, 255);

    private readonly Mesh mesh = new("Push arrow")
    {
        Vertices = new Vector3[2 * CORNERS],
        Normals = [.. Enumerable.Repeat(Vector3.UnitY, 2 * CORNERS)],
        Uv = new Vector2[2 * CORNERS],
        Colors = [.. Enumerable.Range(0, 2 * CORNERS).Select(static at => at < CORNERS ? black : yellow)],
        Indices = [.. Enumerable.Range(0, 2 * CORNERS).Where(static at => at % ACROSS < ACROSS - 1 && at % CORNERS < CORNERS - ACROSS)
            .SelectMany(static at => new[] { at, at + 1, at + ACROSS, at + 1, at + ACROSS + 1, at + ACROSS })],
    };

    private SceneObject? shown;

    /// <param name="push">Null takes the arrow away.</param>
    public void Show(PushLine? push)
    {
        if (push is not { } line)
        {
            if (shown) shown.Destroy();
            shown = null;
            return;
        }
        Lay(0, line, RIM);
        Lay(CORNERS, line, 0);
        mesh.RecalculateBounds();
        mesh.Changed();
        if (shown) return;
        shown = new SceneObject("Push arrow");
        shown.Add<MeshRenderer>(arrow =>
        {
            arrow.Mesh = mesh;
            arrow.Material = paint;
            arrow.Shadows = ShadowCasting.Off;
        });
    }

    /// <param name="rim">Metres by which it is larger.</param>
    private void Lay(int first, PushLine push, float rim)
    {
        float neck = push.Length - TIP - rim, height = 0;
        Vector2 along = push.Along, right = Line.Right(along);
        Vector2 nextRow = MathF.Max(neck / (SHAFT_ROWS - 1), (TIP + 3 * rim) / (HEAD_ROWS - 1)) * along;
        for (int row = 0; row < SHAFT_ROWS + HEAD_ROWS; row++)
        {
            bool isHead = row >= SHAFT_ROWS;
            float share = isHead ? (row - SHAFT_ROWS) / (HEAD_ROWS - 1f) : row / (SHAFT_ROWS - 1f);
            float ahead = isHead ? float.Lerp(neck, push.Length + 2 * rim, share) : float.Lerp(-rim, neck, share);
            float half = isHead ? (HEAD + 2 * rim) * (1 - share) : SHAFT + rim;
            for (int i = 0; i < ACROSS; i++)
            {
                float side = 2f * i / (ACROSS - 1) - 1, bent = isHead ? 0 : SHAFT * (1 - MathF.Abs(side));
                Vector2 place = push.From + (ahead + bent) * along + half * side * right;
                if (HighestAround(place, nextRow, 2 * half / (ACROSS - 1) * right) is { } ground) height = ground + OVER_GROUND;
                mesh.Vertices[first + row * ACROSS + i] = place.At(height);
            }
        }
    }

    /// <returns>The highest ground up to the next corners on each side. Null beyond the site, where the arrow goes on as it was.</returns>
    private static float? HighestAround(Vector2 place, Vector2 nextRow, Vector2 nextCorner)
    {
        float? highest = null;
        for (int row = -1; row <= 1; row++)
            for (int corner = -1; corner <= 1; corner++)
            {
                float ground = KrTerrainManager.GetSmoothedHeightAtWorldPosition((place + row * nextRow + corner * nextCorner).At(0));
                if (ground != KrTerrainManager.NoGround) highest = MathF.Max(highest ?? ground, ground);
            }
        return highest;
    }
}
