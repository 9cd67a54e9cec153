namespace Kr.Mission;

// Where the site lies.
public partial class KrConstructionSite
{
    private const float MusicMargin = 25, WideLightMargin = 25, LightMargin = 5;

    /// <summary>A quarter turn lays its length along the world's z axis.</summary>
    public bool IsRotated => Math.Abs(WholeDegrees) is 90 or 270;

    /// <summary>Degrees from 0 to 359; sites are turned by quarters only.</summary>
    public int SiteRotation => WholeDegrees switch
    {
        -270 => 90,
        -90 => 270,
        -180 => 180,
        int other => other,
    };

    /// <summary>The corners in the world.</summary>
    [Unused] public Vector3[] Bounds => CornersAt(0);

    /// <summary>The corners of the area in which the music of the site is heard.</summary>
    public Vector3[] ExtendedBounds => CornersAt(MusicMargin);

    /// <summary>The site from above: x and z of the world.</summary>
    public Rect TopViewBounds
    {
        get
        {
            Vector2 size = WorldSize;
            Vector3 middle = Transform.Position;
            return new Rect(middle.X - size.X / 2, middle.Z - size.Y / 2, size.X, size.Y);
        }
    }

    /// <summary>The area whose light changes with the site.</summary>
    public Rect ExtendedTopViewLightBakingBounds
    {
        get
        {
            Rect site = TopViewBounds;
            Vector4 more = additionalLightBakingSize;
            // Shadows reach farther to the west and to the north.
            float west = more.X + WideLightMargin;
            float south = more.Y + LightMargin;
            float east = more.Z + LightMargin;
            float north = more.W + WideLightMargin;
            return new Rect(site.X - west, site.Y - south, site.Width + west + east, site.Height + south + north);
        }
    }

    // A turn that comes out a hair short of a quarter is one.
    private int WholeDegrees => (int)MathF.Round(Transform.Euler.Y, 2) % 360;

    private Vector2 WorldSize => IsRotated ? new(zLength, xLength) : new(xLength, zLength);

    public bool PointOnSite(Vector3 position)
    {
        Int2 cells = new(xLength / Cell, zLength / Cell);
        if (IsRotated) cells = new(cells.y, cells.x);
        return KrMath.PointInPolygon(CornersOf(new Vector2(cells.x, cells.y) * Cell), position);
    }

    public bool IsLightmapAffected(Int2 tile) => tile == tileCoordinates || additionalTileCoordinates.Contains(tile);

    /// <summary>A developer's aid: puts a small ball at a place.</summary>
    [Unused]
    public void AddLockingDebugObject(Vector3 position)
    {
        const float Diameter = 0.1f;
        var ball = new SceneObject("Locked", Object);
        ball.Transform.Position = position;
        ball.Transform.LocalScale = new(Diameter);
        ball.Add<MeshRenderer>(static renderer => renderer.Mesh = KrMeshCreator.Sphere(0.5f, 12, 8, "Locked", Color.White));
    }

    private Vector3[] CornersAt(float margin) => CornersOf(WorldSize + new Vector2(2 * margin));

    private Vector3[] CornersOf(Vector2 size)
    {
        Vector3 middle = Transform.Position;
        float x = size.X / 2;
        float z = size.Y / 2;
        return [middle + new Vector3(x, 0, z), middle + new Vector3(x, 0, -z), middle + new Vector3(-x, 0, -z),
            middle + new Vector3(-x, 0, z)];
    }
}
