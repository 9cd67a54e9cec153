namespace Kr.UI;

/// <summary>The country round the player, seen from straight above. It is taken anew when the player nears its edge, and now and then as the ground changes.</summary>
internal sealed class MinimapPicture : IDisposable
{
    /// <summary>Metres from edge to edge.</summary>
    public const float Width = 640;

    private const int Pixels = 768;
    private const float Height = 250, FarthestFromMiddle = 140;

    /// <summary>Seconds after which another picture is due: soon at first, while trees and houses are still being loaded.</summary>
    private static readonly float[] pauses = [1, 4, 15];
    private const float LongPause = 90;

    private RenderTexture? target;
    private Camera? camera;
    private double due;
    private int taken;

    public Texture Texture { get; } = new(Pixels, Pixels, mips: false) { Wrap = TextureWrap.Clamp };

    /// <summary>What lies in the middle of the picture.</summary>
    public Vector3 Center { get; private set; }

    public void Follow(Vector3 place)
    {
        bool isOutside = KrUtil.Distance2dSqr(place, Center) > FarthestFromMiddle * FarthestFromMiddle;
        if (!isOutside && Clock.UnscaledNow < due) return;
        if (isOutside) taken = 0;
        Take(place);
        due = Clock.UnscaledNow + (taken < pauses.Length ? pauses[taken] : LongPause);
        taken++;
    }

    private void Take(Vector3 place)
    {
        Center = place;
        target ??= new RenderTexture(Pixels, Pixels);
        if (camera == null) camera = MakeCamera(target);
        camera.Transform.SetPose(place + Vector3.UnitY * Height, Turn.Euler(90, 0, 0));
        camera.Render();
        target.ReadInto(Texture);
    }

    /// <summary>Draws only when asked. Machines are left out: they would stay behind on the picture.</summary>
    private static Camera MakeCamera(RenderTexture target) => new SceneObject("Minimap camera") { KeepAcrossScenes = true }.Add<Camera>(c =>
    {
        c.Enabled = false;
        (c.Target, c.OrthographicSize, c.Aspect, c.Near, c.Far, c.ShowsShadows) = (target, Width / 2, 1, 1, 2 * Height, false);
        c.LayerMask = ~(uint)KrLayerManager.MachineLayers;
    });

    public void Dispose()
    {
        if (camera != null) camera.Object.Destroy();
        (camera, target) = (null, null);
    }
}
