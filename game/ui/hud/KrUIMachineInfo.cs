/*
 * Shows three machine counts side by side, each an icon with a number. Build makes the labels, and
 * UpdateInfo counts them anew from all machine data. SetActive does so before showing them; while
 * they are seen, they change only when UpdateInfo is called again.
 */
using System.Globalization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>How many machines are in the world, in the garage, and rented.</summary>
public sealed class KrUIMachineInfo : KrBehaviour
{
    public KrUIText labelActiveMachines = null!, labelStoredMachines = null!, labelRentedMachines = null!;

    internal static KrUIMachineInfo Build(Kit page, Area at)
    {
        Kit kit = page.Group(at, "Machine counts");
        Area place = at;
        // Each field is cut from the right of what is left, so from left to right they read
        // active, stored, rented. The first gets more width because it also shows the limit.
        KrUIText rented = Fact(kit, place.CutRight(88), "x50_Icons_Clock");
        KrUIText stored = Fact(kit, place.CutRight(88), "x50_Icons_VehicleHallStore");
        KrUIText active = Fact(kit, place.CutRight(128), "x50_Icons_Vehicle");
        return kit.Parent.Add<KrUIMachineInfo>(i =>
        {
            i.labelActiveMachines = active;
            i.labelStoredMachines = stored;
            i.labelRentedMachines = rented;
        });
    }

    private static KrUIText Fact(Kit kit, Area at, string icon)
    {
        kit.Icon(icon, at.X + 18, at.MiddleY, 36, Palette.SoftText);
        return kit.Label<KrUIText>(at with { X = at.X + 44, Width = at.Width - 44 }, "", Lettering.SmallStrong, Palette.Text);
    }

    public void SetActive(bool active)
    {
        if (active) UpdateInfo();
        Object.SetActive(active);
    }

    public void UpdateInfo()
    {
        // Rented machines in the world count as active too. With five in the world, two of them
        // rented, and three stored, the labels read 5 with the limit, 3 and 2. An entry that is
        // neither in the world nor stored counts nowhere.
        int active = 0, stored = 0, rented = 0;
        foreach (KrMachine.MachineData entry in KrMachineManager.Instance.AllMachineData)
        {
            if (entry.IsInstantiated) active++;
            if (entry.IsInstantiated && entry.machineExistence == KrMachineExistence.Rented) rented++;
            if (!entry.IsInstantiated && entry.machineExistence == KrMachineExistence.Stored) stored++;
        }
        labelActiveMachines.Content = $"{active}/{KrMachineManager.MAX_MACHINE_COUNT}";
        labelStoredMachines.Content = stored.ToString(CultureInfo.InvariantCulture);
        labelRentedMachines.Content = rented.ToString(CultureInfo.InvariantCulture);
    }
}
