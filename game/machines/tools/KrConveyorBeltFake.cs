using Kr.Shading;

namespace Kr.MachineSystem;

/// <summary>A belt that only looks as if it ran: its texture slides. All machines that share the material slide with it.</summary>
public partial class KrConveyorBeltFake : KrMachineComponent
{
    /// <summary>Texture widths per second.</summary>
    public Vector2 treadMovementSpeed = new(1, 0);

    public bool isActive;

    private MeshRenderer? treadRenderer;
    private Vector2 trackTexOffset;

    public override void InitComponent() => treadRenderer = Get<MeshRenderer>();

    public override void UpdateComponent()
    {
        if (!isActive || !treadRenderer || !treadRenderer.Material) return;
        trackTexOffset += Clock.Delta % MathF.Tau * treadMovementSpeed;
        treadRenderer.Material.SetOffset(KrStandardShader.MainTextureID, trackTexOffset);
    }

    public void SetBeltActive(bool value) => isActive = value;
}
