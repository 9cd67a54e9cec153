namespace Kr.MachineSystem;

/// <summary>The place of a tool that every company finds here. When it has left the world with a machine, a new one stands here.</summary>
public sealed class KrToolRack : Component, IFrameHook
{
    private const double LooksEvery = 2;

    /// <summary>Path of the tool's template.</summary>
    public string tool = "";

    private SceneObject? made;
    private double looksAt;

    public void OnFrame()
    {
        if (Clock.Now < looksAt && Clock.Now > looksAt - LooksEvery) return;
        looksAt = Clock.Now + LooksEvery;
        if (!made) PutOut();
    }

    protected override void OnEnable() => KrEvents.GameStarted += OnGameStarted;

    /// <summary>What nobody has taken along goes with the place.</summary>
    protected override void OnDisable()
    {
        KrEvents.GameStarted -= OnGameStarted;
        if (made && made.Transform.Parent is null) made.Destroy();
    }

    /// <summary>Saved games do not know where tools were left.</summary>
    private void OnGameStarted(KrGameStartedArgs args)
    {
        if (args.gameStarted && made && made.Transform.Parent is null) Stand(made);
    }

    private void PutOut()
    {
        made = Resources.Create(tool);
        if (!made) return;
        LetPass(made);
        Stand(made);
    }

    /// <summary>A coupler a little too low pulls its tool down into the timbers, where the tool would hold the machine fast.</summary>
    private void LetPass(SceneObject tool)
    {
        SceneObject rack = Object.Parent ? Object.Parent : Object;
        foreach (Collider solid in rack.GetAllInChildren<Collider>(includeInactive: true))
            foreach (Collider part in tool.GetAllInChildren<Collider>(includeInactive: true)) Physics.Ignore(solid, part);
    }

    /// <summary>The rack holds the tool fast: loose on its narrow timbers, it would slide off before a machine comes for it.</summary>
    private void Stand(SceneObject tool)
    {
        tool.Transform.SetPose(Transform.Position, Transform.Rotation);
        Body? body = tool.Get<Body>();
        if (body) body.IsKinematic = true;
    }
}
