namespace Kr.Content.Machines;

/// <summary>Every machine of the game.</summary>
public static class AllMachines
{
    /// <summary>From the first that a company can have to the last.</summary>
    public static readonly MachineDefinition[] Definitions = Find();

    /// <summary>Makes the machines' models known to <see cref="Models"/>.</summary>
    public static void RegisterModels()
    {
        foreach (MachineDefinition machine in Definitions) Models.Register(machine.Id.ToString(), machine.BuildModel);
    }

    /// <summary>Makes known what machines are made of in the world.</summary>
    public static void Register()
    {
        Resources.Register("Highlight_Hook", static () => new Material("Highlight", "hook marker"));
        GroundMark.Set();
        foreach (MachineDefinition machine in Definitions)
        {
            Resources.Register($"KrVehicles/{machine.Id}", machine.BuildTemplate);
            Ghosts.Register(machine.Id.ToString());
        }
    }

    private static MachineDefinition[] Find()
    {
        object[] known = typeof(MachineDefinition).Assembly.GetCustomAttributes(typeof(MachineAttribute), inherit: false);
        MachineDefinition[] machines = Array.ConvertAll(known, static machine => ((MachineAttribute)machine).Create());
        Array.Sort(machines, static (a, b) => OrderOf(a).CompareTo(OrderOf(b)));
        return machines;
    }

    /// <summary>By stage, by level, and then by id.</summary>
    private static int OrderOf(MachineDefinition machine) => ((int)machine.Row.Stage * 100 + machine.Row.Level) * 1000 + (int)machine.Id;
}
