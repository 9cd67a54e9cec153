namespace Kr.MachineSystem;

/// <summary>
/// A mirror as the driver sees it: a camera in its place looks back along the machine. The mirrors of a cab take turns, one in each frame,
/// and those out of the player's sight rest.
/// </summary>
public sealed class KrMachineInteriorMirror : Component, ILateFrameHook
{
    /// <summary>Texels from its lower to its upper edge.</summary>
    private const int Fineness = 320;

    /// <summary>Metres that it shows, and those from the glass to what it shows first.</summary>
    private const float Reach = 160, Nearest = 0.15f;

    /// <summary>Frames between two pictures where the processor has to draw them.</summary>
    private const int SlowInterval = 30;

    private static readonly ShaderValue pictureId = "_MainTex";

    /// <summary>What shows its picture: all panes on this side of the cab.</summary>
    public MeshRenderer glass = null!;

    /// <summary>Width over height of the glass.</summary>
    public float aspect = 0.5f;

    /// <summary>Degrees from its lower to its upper edge. The glass is bulged and shows more than a flat one.</summary>
    public float opening = 50;

    /// <summary>Its place among the mirrors of the cab, and their number.</summary>
    public int turn, turns = 1;

    private Camera? behind;
    private RenderTexture? picture;

    private static int Interval => WorldPicture.IsSlow ? SlowInterval : 1;

    protected override void OnEnable()
    {
        picture = new RenderTexture((int)(Fineness * aspect), Fineness) { Name = "Mirror" };
        glass.Material!.Values.Set(pictureId, picture);
        behind = new SceneObject("Looks back", Object).Add<Camera>(camera =>
        {
            camera.Enabled = false;
            camera.Target = picture;
            camera.FieldOfView = opening;
            camera.Near = Nearest;
            camera.Far = Reach;
            camera.ShowsShadows = false;
        });
        behind.Render();
    }

    protected override void OnDisable()
    {
        if (behind) behind.Object.Destroy();
        if (picture) picture.Destroy();
    }

    public void OnLateFrame()
    {
        bool isItsTurn = Clock.Frame % (Interval * turns) == Interval * turn;
        if (isItsTurn && glass.IsVisible) behind!.Render();
    }
}
