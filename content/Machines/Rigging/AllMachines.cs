using Kr.Content.Modelling;
using Kr.Engine;

namespace Kr.Content.Machines;

/// <summary>Every machine of the game.</summary>
public static class AllMachines
{
    /// <summary>From the first that a company can have to the last.</summary>
    public static readonly MachineDefinition[] Definitions =
    [
        .. from type in typeof(MachineDefinition).Assembly.GetTypes()
        where !type.IsAbstract && type.IsSubclassOf(typeof(MachineDefinition))
        let machine = (MachineDefinition)Activator.CreateInstance(type)!
        orderby machine.Row.Stage, machine.Row.Level, machine.Id
        select machine,
    ];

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
        foreach (MachineDefinition machine in Definitions) Resources.Register($"KrVehicles/{machine.Id}", machine.BuildTemplate);
    }
}
