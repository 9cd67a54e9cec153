namespace Kr.UI;

/// <summary>
/// The country round the player, seen from straight above. It is taken anew when the player nears its edge, and now and then as the ground
/// changes.
/// </summary>
internal sealed class MinimapPicture : IDisposable
{
    /// <summary>Metres from edge to edge.</summary>
    public const float Width = 640;

    private const int Pixels = 768;
    private const float Height = 250, FarthestFromMiddle = 140;

    /// <summary>Seconds until the next picture: soon at first, while ground and trees are still being made ready.</summary>
    private const float ShortPause = 0.35f, LongPause = 90;
    private const int MostHurried = 40;

    /// <summary>Seconds after a jump in which the ground there may not even have been asked for.</summary>
    private const float Settling = 4;

    /// <summary>Where the processor draws, each picture would hold the game up for half a second.</summary>
    private static float Pause => WorldPicture.IsSlow ? Settling : ShortPause;

    /// <summary>What the renderer takes while nobody has told it.</summary>
    private const float UsualFog = 0.0008f;

    private static readonly ShaderValue fog = "KR_FOGDENSITY", groundFog = "KR_GROUND_FOGDENSITY";

    private RenderTexture next = new(Pixels, Pixels, mips: true);
    private Camera? camera;
    private double due, settledAt;
    private int hurried;

    /// <summary>The last picture. The next one is taken with another texture.</summary>
    public RenderTexture Texture { get; private set; } = new(Pixels, Pixels, mips: true);

    /// <summary>What lies in the middle of the picture.</summary>
    public Vector3 Center { get; private set; }

    /// <summary>False while terrain and houses may still be missing in the picture.</summary>
    public bool IsReady { get; private set; }

    /// <summary>Renders the map around a place if the last picture no longer covers it; true if there is a new picture.</summary>
    public bool Follow(Vector3 place)
    {
        float away = KrUtil.Distance2d(place, Center);
        bool isOutside = away > FarthestFromMiddle;
        if (!isOutside && Clock.UnscaledNow < due) return false;
        bool hasGround = KrAdministration.IsGroundLoaded;
        if (KrAdministration.GameLoading && !hasGround) return false; // the player sees nothing of it yet, and waits for the ground
        if (isOutside) hurried = 0;
        Take(place);
        if (hasGround) hurried++; // otherwise the country itself is still on its way
        if (away > Width / 2) settledAt = Clock.UnscaledNow + Settling;
        bool isFinal = hasGround && Clock.UnscaledNow > settledAt && (WorldPicture.HasAllParts || hurried > MostHurried);
        IsReady |= isFinal;
        due = Clock.UnscaledNow + (isFinal ? LongPause : Pause);
        return true;
    }

    private void Take(Vector3 place)
    {
        if (camera == null) camera = MakeCamera();
        camera.Target = next;
        camera.Transform.SetPose(place + Vector3.UnitY * Height, Turn.Euler(90, 0, 0));
        RenderClear(camera);
        (Texture, next) = (next, Texture);
        Center = place;
    }

    /// <summary>Renders without fog.</summary>
    private static void RenderClear(Camera camera)
    {
        ShaderValues air = ShaderGlobals.Values;
        float far = air.Has(fog) ? air.GetFloat(fog) : UsualFog;
        float low = air.GetFloat(groundFog);
        air.Set(fog, 0);
        air.Set(groundFog, 0);
        camera.Render();
        air.Set(fog, far);
        air.Set(groundFog, low);
    }

    /// <summary>Draws only when asked. Machines are left out: they would stay behind on the picture.</summary>
    private static Camera MakeCamera() => new SceneObject("Minimap camera") { KeepAcrossScenes = true }.Add<Camera>(c =>
    {
        c.Enabled = false;
        c.OrthographicSize = Width / 2;
        c.Aspect = 1;
        c.Near = 1;
        c.Far = 2 * Height;
        c.ShowsShadows = false;
        c.SeesNoon = true;
        c.LayerMask = ~(uint)KrLayerManager.MachineLayers;
    });

    public void Dispose()
    {
        if (camera != null) camera.Object.Destroy();
        camera = null;
    }
}
