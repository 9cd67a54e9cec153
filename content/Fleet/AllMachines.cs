using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Fleet;

/// <summary>The templates of all machines that the company can own.</summary>
public static class AllMachines
{
    private static readonly Dictionary<KrMachine.MachineID, Func<SceneObject>> templates = new()
    {
        [KrMachine.MachineID.Ostrin_E49_Excavator] = OstrinE49Excavator.Build,
    };

    public static void Register()
    {
        foreach (var (id, build) in templates) Resources.Register($"KrVehicles/{id}", build);
    }
}
