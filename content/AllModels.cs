/*
 * Maps the name of a model to the code that builds it, in a coarse or a fine version. Build looks
 * among the machines first and falls back on the plain models, so a machine wins where both hold a
 * name. Register gives Models a delegate per name that leads back to Build, and Prepare walks the
 * same names on a background thread to have them loaded.
 */
using Kr.Content.Kit;
using Kr.Content.Machines;

namespace Kr.Content;

/// <summary>Every model of the game by name. Machines bear the names of their machine ids.</summary>
public static class AllModels
{
    /// <summary>
    /// The lambdas run only when a model is asked for, so filling this table builds nothing. Keys
    /// are compared with regard to case.
    /// </summary>
    private static readonly Dictionary<string, Func<bool, Model>> machines = new()
    {
        ["Ostrin_E49_Excavator"] = coarse => TrackedExcavator.Build(new("OSTRIN", "E49", Palette.OstrinYellow, Palette.OstrinBlack, 1.08), coarse),
        ["Velk_A40_ArticulatedTruck"] = coarse => ArticulatedTruck.Build(new("VELK", "A40", Palette.VelkOrange, Palette.VelkGrey, Palette.VelkOrange, 1.09), coarse),
        ["Ostrin_W50_WheelLoader"] = coarse => WheelLoader.Build(new("OSTRIN", "W50", Palette.OstrinYellow, Palette.OstrinBlack), coarse),
        ["Ostrin_Z80_Dozer"] = coarse => Dozer.Build(new("OSTRIN", "Z80", Palette.OstrinYellow, Palette.OstrinBlack), coarse),
        ["Quist_C11_Compactor"] = coarse => Compactor.Build(new("QUIST", "C11", Palette.QuistGreen, Palette.QuistCream), coarse),
        ["DROVIK_VX_Tractor"] = coarse =>
            RoadTractor.Build(new("DROVIK", "VX", Palette.DrovikRed, Palette.OstrinBlack, [-3.30, -4.65], -5.55), coarse),
        ["Sundrel_H44_Semitrailer_Halfpipe"] = coarse =>
            HalfpipeTrailer.Build("SUNDREL", "H44", Palette.SundrelBlue, Palette.BrennarWhite, coarse),
        ["KR_SemiTrailer_LowLoader"] = coarse => LowLoader.Build("KR", Palette.DrovikRed, Palette.OstrinBlack, coarse),
        ["BR_M60_MobileCrane"] = coarse => MobileCrane.Build(new("BRENNAR", "M60", Palette.BrennarYellow, Palette.CabGrey, Palette.BrennarWhite), coarse),
    };

    public static IEnumerable<string> Machines => machines.Keys;

    /// <summary>
    /// Strung together anew at each walk and without a check for duplicates: a name in both tables
    /// would come twice.
    /// </summary>
    public static IEnumerable<string> Names => machines.Keys.Concat(PlainModels.All.Keys);

    /// <summary>Builds a model anew, without its shade.</summary>
    public static Model Build(string name, bool coarse) =>
        machines.TryGetValue(name, out var build) ? build(coarse) : PlainModels.Build(name, PlainModels.All[name], coarse);

    /// <summary>Makes the models known to <see cref="Models"/>.</summary>
    public static void Register()
    {
        // The foreach variable is a new one at each turn, so each delegate keeps the name it was
        // registered with.
        foreach (string name in Names) Models.Register(name, coarse => Build(name, coarse));
    }

    /// <summary>Fetches all models while the player still looks at the start menu.</summary>
    public static void Prepare() => new Thread(static () =>
    {
        foreach (string name in Names) Models.Load(name);
    }) { Name = "Models", IsBackground = true, Priority = ThreadPriority.BelowNormal }.Start();
}
