using Kr.Content.Kit;
using Kr.Content.Machines;

namespace Kr.Content;

/// <summary>Every model of the game by name. Machines bear the names of their machine ids.</summary>
public static class AllModels
{
    private static readonly Dictionary<string, Func<bool, Model>> builders = new()
    {
        ["Ostrin_E49_Excavator"] = coarse => TrackedExcavator.Build(new("OSTRIN", "E49", Palette.OstrinYellow, Palette.OstrinBlack, 1.08), coarse),
    };

    public static IEnumerable<string> Names => builders.Keys;

    /// <summary>Builds a model anew, without its shade.</summary>
    public static Model Build(string name, bool coarse) => builders[name](coarse);

    /// <summary>Makes the models known to <see cref="Models"/>.</summary>
    public static void Register()
    {
        foreach (var (name, build) in builders) Models.Register(name, build);
    }
}
