namespace Kr;

/// <summary>A camera for the distance alone, which draws before the main one: that one then stands in front of its picture.</summary>
[Unused]
public sealed class KrFarDistanceCamera : KrBehaviour
{
    private const int DrawnFirst = -10;

    private const float Horizon = 12_000;

    public Camera? distanceCam;

    /// <summary>The distance as whoever builds a scene sees it.</summary>
    public Mesh? lodMesh;
    public Material? lodMaterial;

    public override void Init()
    {
        distanceCam = Get<Camera>();
        if (!distanceCam) return;
        distanceCam.Order = DrawnFirst;
        distanceCam.Far = Horizon;
        distanceCam.Background = Background.Sky;
        Transform.ResetLocal();
        KrEvents.GameStarted += OnGameStarted;
    }

    public void OnGameStarted(KrGameStartedArgs args)
    {
        if (args.gameStarted) Register(KrCameraManager.Instance);
        else UnRegister();
    }

    public void Register(ILateUpdateProvider provider) => RegisterForLateUpdate(provider);

    public void UnRegister() => UnregisterFromLateUpdate();

    protected override void OnDestroy()
    {
        KrEvents.GameStarted -= OnGameStarted;
        base.OnDestroy();
    }
}
