namespace Kr.Content.Machines;

/// <summary>
/// Floats over a free tool and over a free coupler, as over trailers. The coupler's mark is green and the larger one: where it covers that
/// of the tool, the two can be joined.
/// </summary>
internal sealed class ToolMark : Component, ILateFrameHook
{
    /// <summary>Metres above the pin, so that no tool hides it.</summary>
    private const float Height = 1;

    private const float SizeOverTool = 0.4f, SizeOverCoupler = 0.5f, DegreesPerSecond = 48;

    /// <summary>The tool that is marked; null for a coupler.</summary>
    public KrConnectableMachineComponent? tool;

    private KrMachine? driven;
    private bool isOfUse;

    /// <param name="place">The pin.</param>
    /// <param name="tool">Null for a coupler.</param>
    public static SceneObject Add(SceneObject place, KrConnectableMachineComponent? tool)
    {
        var mark = new SceneObject("Coupling mark", place);
        mark.Add<ToolMark>(made => made.tool = tool);
        return mark;
    }

    public void OnLateFrame()
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        Mesh? mesh = !fleet ? null : tool ? fleet.couplingMeshDefault : fleet.couplingMeshTriggered;
        if (!mesh || !fleet.couplingMaterial || !IsOfUse()) return;
        float turn = (float)(Clock.Now * DegreesPerSecond % 360);
        Matrix4x4 at = Matrix4x4.CreateScale(tool ? SizeOverTool : SizeOverCoupler)
            * Matrix4x4.CreateFromQuaternion(Turn.Euler(0, turn, 0));
        at.Translation = Transform.Position + new Vector3(0, Height, 0);
        Draw.Mesh(mesh, at, fleet.couplingMaterial, shadows: ShadowCasting.Off);
    }

    /// <summary>Only who drives a machine that can take the tool needs to know of it.</summary>
    private bool IsOfUse()
    {
        if (!tool) return true;
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (machine == driven) return isOfUse;
        driven = machine;
        KrMachineComponentConnector? coupler = machine ? machine.GetInChildren<KrMachineComponentConnector>() : null;
        isOfUse = coupler && tool.isConnectable(coupler.connectorID);
        return isOfUse;
    }
}
