/*
 * Draws a turning, bobbing mark at passive couplings that aren't connected. Couplings are
 * registered in a list, and setting DrawPassivCouplings hooks DrawIndicators into the late update
 * or takes it out again. Each run advances one turn and height shared by all marks, then picks
 * place and mesh per coupling.
 */
namespace Kr.MachineSystem;

// Marks over the couplings to which the player could drive.
public partial class KrMachineManager
{
    /// <summary>
    /// The mark moves between -0.1 and 0.3, taking 4 seconds each way.
    /// </summary>
    private const float MarkSize = 0.5f, DegreesPerFrame = 0.8f, Lowest = -0.1f, Rise = 0.4f, RisePerSecond = 0.1f;

    private static bool drawPassivCouplings;

    /// <summary>Over a free coupling, and over one that the player's coupling touches.</summary>
    public Mesh? couplingMeshDefault, couplingMeshTriggered;
    public Material? couplingMaterial;

    private readonly List<KrMachineCouplingPassive> passiveCouplingComponents = [];
    private float indicatorTurn;

    public static bool DrawPassivCouplings
    {
        get => drawPassivCouplings;
        set
        {
            // An unchanged value must not register the handler twice. Without an instance the new
            // value isn't kept.
            if (value == drawPassivCouplings || !Instance) return;
            drawPassivCouplings = value;
            if (value) Instance.RegisterForLateUpdateEvent(Instance.DrawIndicators);
            else Instance.UnregisterFromLateUpdateEvent(Instance.DrawIndicators);
        }
    }

    public void RegisterPassiveCoupling(KrMachineCouplingPassive component) => passiveCouplingComponents.AddIfNotContained(component);

    public void UnregisterPassiveCoupling(KrMachineCouplingPassive component) => passiveCouplingComponents.Remove(component);

    private void DrawIndicators()
    {
        if (!couplingMaterial) return;
        indicatorTurn = (indicatorTurn + DegreesPerFrame) % 360;
        // A remainder folded into a triangle wave: at 6 seconds way is 0.6, the smaller of 0.6 and
        // 0.2 counts, and the height is 0.1.
        float way = (float)(Clock.Now * RisePerSecond % (2 * Rise));
        var offset = new Vector3(0, Lowest + MathF.Min(way, 2 * Rise - way), 0);
        foreach (KrMachineCouplingPassive coupling in passiveCouplingComponents)
        {
            if (!coupling || coupling.IsConnected) continue;
            KrMachineCoupling? touching = coupling.TriggeredCoupling;
            // A touching pair is marked only if one of its two machines is active.
            if (touching && !coupling.machine.IsActive && !touching.machine.IsActive) continue;
            // Over a touching active coupling the mark stands still in height, one unit above its
            // indicator; otherwise it bobs in the passive coupling's own space.
            Vector3 place = touching is KrMachineCouplingActive active && active ? active.IndicatorPosition + Vector3.UnitY
                : coupling.Transform.ToWorldPoint(offset + coupling.indicatorOffset);
            Mesh? mesh = touching ? couplingMeshTriggered : couplingMeshDefault;
            if (!mesh) continue;
            // The place is written in last, so that scale and turn don't shift it.
            Matrix4x4 at = Matrix4x4.CreateScale(MarkSize) * Matrix4x4.CreateFromQuaternion(Turn.Euler(0, indicatorTurn, 0));
            at.Translation = place;
            Draw.Mesh(mesh, at, couplingMaterial, shadows: ShadowCasting.Off);
        }
    }
}
