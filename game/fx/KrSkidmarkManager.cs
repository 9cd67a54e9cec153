using Kr.MachineSystem;

namespace Kr.VisualFx;

/// <summary>The marks of all machines' wheels. They go with their machine.</summary>
public sealed class KrSkidmarkManager(SceneObject parent)
{
    private readonly List<KrVehicleSkidmarks> skidmarks = [];

    public KrVehicleSkidmarks RegisterVehicleSkidmarks(KrMachine machine, Material? material)
    {
        var holder = new SceneObject($"Skidmark_{machine.data.machineID}", parent) { Layer = (int)KrLayer.TransparentFX };
        var marks = new KrVehicleSkidmarks(holder, material);
        skidmarks.Add(marks);
        return marks;
    }

    /// <summary>Wipes away what a machine has left that leaves the world.</summary>
    public void Remove(KrVehicleSkidmarks marks)
    {
        if (skidmarks.Remove(marks)) marks.Renderer.Object.Destroy();
    }

    public void UpdateAction()
    {
        foreach (KrVehicleSkidmarks marks in skidmarks) marks.UpdateSkidmarks();
    }

    /// <summary>Shows the marks, or hides them while the map is open.</summary>
    public void ShowSkidmarks(bool show) => parent.SetActive(show);

    public void DestroyAllSkidmarks()
    {
        foreach (KrVehicleSkidmarks marks in skidmarks) marks.Renderer.Object.Destroy();
        skidmarks.Clear();
    }

    /// <summary>Wipes an area away, given by x and z of its lower and upper corner.</summary>
    public void ClearSkidMarksInArea(Vector2 min, Vector2 max)
    {
        foreach (KrVehicleSkidmarks marks in skidmarks) marks.ClearMarks(min, max);
    }

    [Unused]
    public void ClearAllSkidMarks()
    {
        foreach (KrVehicleSkidmarks marks in skidmarks) marks.ResetSkidMarks();
    }
}
