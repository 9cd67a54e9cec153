using Kr.Engine;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>The templates of all machines that the company can own.</summary>
public static class AllMachines
{
    private static readonly Dictionary<KrMachine.MachineID, Func<SceneObject>> templates = new()
    {
        [KrMachine.MachineID.BR_M60_MobileCrane] = BrM60MobileCrane.Build,
        [KrMachine.MachineID.DROVIK_VX_Tractor] = DrovikVxTractor.Build,
        [KrMachine.MachineID.KR_SemiTrailer_LowLoader] = KrLowLoader.Build,
        [KrMachine.MachineID.Ostrin_E49_Excavator] = OstrinE49Excavator.Build,
        [KrMachine.MachineID.Ostrin_W50_WheelLoader] = OstrinW50WheelLoader.Build,
        [KrMachine.MachineID.Ostrin_Z80_Dozer] = OstrinZ80Dozer.Build,
        [KrMachine.MachineID.Quist_C11_Compactor] = QuistC11Compactor.Build,
        [KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe] = SundrelH44Semitrailer.Build,
        [KrMachine.MachineID.Velk_A40_ArticulatedTruck] = VelkA40ArticulatedTruck.Build,
    };

    public static void Register()
    {
        Resources.Register("Highlight_Hook", static () => new Material("Highlight", "hook marker"));
        GroundMark.Set();
        foreach (var (id, build) in templates) Resources.Register($"KrVehicles/{id}", build);
    }
}
