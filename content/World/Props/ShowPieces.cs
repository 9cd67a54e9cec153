using Kr.Content.Machines;

namespace Kr.Content.World;

/// <summary>New machines that stand on the forecourts of dealers: clean, without a driver, each in one piece.</summary>
internal static class ShowPieces
{
    /// <summary>What the dealer of each stage shows, from left to right.</summary>
    public static readonly KrMachine.MachineID[]
        AlderVale = [KrMachine.MachineID.Kobbin_S55_SkidSteerLoader, KrMachine.MachineID.TREVA_W32_CompactWheelLoader,
            KrMachine.MachineID.BR_A18_WheelExcavator, KrMachine.MachineID.Quist_C11_Compactor],
        Brackwater = [KrMachine.MachineID.Kobbin_T59_CompactTrackLoader, KrMachine.MachineID.BR_W46_WheelLoader,
            KrMachine.MachineID.Dunmar_E34_Excavator, KrMachine.MachineID.Pelgar_C21_Compactor],
        Highmoor = [KrMachine.MachineID.Dunmar_W31_WheelLoader, KrMachine.MachineID.TREVA_Z20_Dozer,
            KrMachine.MachineID.BR_E36_Excavator, KrMachine.MachineID.Ostrin_C56_Compactor];

    public static IEnumerable<KrMachine.MachineID> All => [.. AlderVale, .. Brackwater, .. Highmoor];

    /// <summary>Its name in the <see cref="Stock"/>.</summary>
    public static string NameOf(KrMachine.MachineID machine) => $"New {machine}";

    /// <param name="isDriven">Somebody sits in it.</param>
    public static void Build(Form f, KrMachine.MachineID machine, bool isDriven = false)
    {
        Model model = AllModels.Build($"{machine}", f.Coarse);
        int first = f.Vertices.Count;
        foreach (Part part in model.Parts)
            if (!part.Hidden && (isDriven || !part.Name.EndsWith("Driver", StringComparison.Ordinal)))
                f.Within(part.Frame, () => f.Copy(part.Form));
        foreach (ref Vertex vertex in f.AllVertices[first..])
        {
            vertex.Surface.Dirt = 0;
            vertex.Step = default; // its tracks stand still
        }
        Bounds box = model.MeasureBounds();
        f.Solid((box.Min.X, 0, box.Min.Z), (box.Max.X, box.Max.Y, box.Max.Z));
    }
}
