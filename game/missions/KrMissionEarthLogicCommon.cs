/*
 * Draws the outline of an area as one marker object per side, each running from its corner to the
 * next and the last one back to the first. CreateAreaMarker brings the corners into world space,
 * sets them on the terrain if asked, and leaves out the sides that IsSeam finds. The caller keeps
 * the returned list and hands it to RemoveAreaMarkers, which destroys the objects and empties that
 * list.
 */
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>Sprays a line round an area, with a post at each corner.</summary>
public static class KrMissionEarthLogicCommon
{
    private const float WidthOfLine = 0.1f;

    /// <param name="points">The corners in their order, in the parent's space or in the world.</param>
    /// <param name="color">Nothing for the usual one.</param>
    public static List<KrDiggingAreaMarker> CreateAreaMarker(
        List<Vector3> points, SceneObject? parent, bool isLocal, Color? color, bool alignToTerrain, bool showPosts, float postHeight)
    {
        Material? spray = Painted(color);
        // Without a parent, local points are taken as they are.
        IEnumerable<Vector3> inWorld = isLocal && parent ? points.Select(parent.Transform.ToWorldPoint) : points;
        Vector3[] corners = [.. inWorld.Select((point, index) => PlaceOf(point, index, alignToTerrain))];
        var markers = new List<KrDiggingAreaMarker>();
        for (int i = 0; i < corners.Length; i++)
        {
            if (IsSeam(corners, i)) continue;
            var place = new SceneObject("Digging Marker " + i, parent);
            place.Transform.SetPose(corners[i], Quaternion.Identity);
            KrDiggingAreaMarker marker = place.Add<KrDiggingAreaMarker>();
            // The end is kept in the marker's own space, so its pose has to be set first. The
            // modulo closes the outline: with 4 corners, side 3 ends at corner 0.
            marker.endPoint = place.Transform.ToLocalPoint(corners[(i + 1) % corners.Length]);
            marker.markerWidth = WidthOfLine;
            marker.showPosts = showPosts;
            marker.postHeight = postHeight;
            marker.checkTerrainHeight = alignToTerrain;
            marker.CreateMarkerLine(spray);
            markers.Add(marker);
        }
        return markers;
    }

    /// <summary>The outline of a ring goes inwards and comes back on the same line, which is no edge of it.</summary>
    internal static bool IsSeam(Vector3[] corners, int side)
    {
        const float Same = 0.01f;
        Vector3 start = corners[side], end = corners[(side + 1) % corners.Length];
        // Two corners give the sides 0 to 1 and 1 to 0, which would cancel each other as seams, so
        // a plain line is let through.
        if (corners.Length < 3) return false;
        // A seam is a side that some side runs along backwards: if side 1 goes from A to B and
        // side 5 from B to A, both count. A side shorter than the tolerance matches itself and
        // counts too.
        for (int i = 0; i < corners.Length; i++)
            if (IsSame(corners[i], end) && IsSame(corners[(i + 1) % corners.Length], start)) return true;
        return false;

        static bool IsSame(Vector3 one, Vector3 other) => Vector3.Distance(one, other) < Same;
    }

    public static void RemoveAreaMarkers(List<KrDiggingAreaMarker> markers)
    {
        foreach (KrDiggingAreaMarker marker in markers)
            if (marker) marker.Object.Destroy();
        markers.Clear();
    }

    /// <summary>All of the wanted states are there.</summary>
    [Unused] public static bool HasTerrainDataState(TerrainDataState testState, TerrainDataState state) => (testState & state) == state;

    private static Vector3 PlaceOf(Vector3 corner, int index, bool alignToTerrain)
    {
        if (!alignToTerrain) return corner;
        // Only the height changes; a corner off the terrain keeps its own and is logged.
        if (KrTerrainManager.GetStaticTerrainAtWorldPosition(corner, out _))
            return corner with { Y = KrTerrainManager.GetSmoothedHeightAtWorldPosition(corner) };
        Log.Info($"Marker point with index {index} is not on a terrain. Please fix this in condition!");
        return corner;
    }

    private static Material? Painted(Color? color)
    {
        Material? spray = Resources.Load<Material>("MarkingSpray");
        if (!spray || color is not { } own) return spray;
        // The colour goes onto a copy, so that the loaded material keeps its own.
        Material copy = spray.Copy();
        copy.Values.Set("_Color", own);
        return copy;
    }
}
