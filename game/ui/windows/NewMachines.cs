/*
 * Shows which machines a level adds: a line of their names, and above it up to five pictures.
 * Build makes the picture slots and the text once, Show fills them for a level, and Clear lets the
 * sprites go again. The paths in loaded tie the last two together, so call Clear before the next
 * Show.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>A row of the machines that the dealers sell from a level on.</summary>
internal sealed class NewMachines
{
    private const int MostPictures = 5;
    private const float Gap = 12;

    /// <summary>Width over height of the machines' pictures, and the width of a few that have room.</summary>
    private const float Shape = 1120f / 660;
    private const float LargeWidth = 210;

    private readonly List<Image> pictures = [];
    private readonly List<string> loaded = [];
    private KrUIText names = null!;
    private float room;

    public void Build(Kit kit, Area at)
    {
        room = at.Width;
        SceneObject row = kit.Place("Machines", at.CutTop(LargeWidth / Shape, 14));
        for (int i = 0; i < MostPictures; i++)
        {
            Image picture = row.AddChild<Image>("Picture");
            picture.CoversArea = true;
            picture.Corner = Kit.Corner;
            picture.IsPointerTarget = false;
            pictures.Add(picture);
        }
        names = kit.Paragraph<KrUIText>(at, "", Lettering.Small, Palette.SoftText);
    }

    public void Show(int level)
    {
        KrMachine.MachineData[] machines = [.. OfLevel(level)];
        string list = Written.List(machines.Select(static machine => KrUIHelper.GetColoredMachineName(machine.machineID)));
        names.Content = machines.Length == 0 ? "" : KrText.levelUpNewMachines.Translate(list);
        // Machines without a picture drop out before the five are counted, so they take no slot,
        // though their names stay in the text. The paths are added to what loaded holds already.
        loaded.AddRange(machines.Select(static machine => $"UI/Machines/{machine.machineID}").Where(Resources.Exists<Sprite>)
            .Take(MostPictures));
        int count = Math.Max(1, loaded.Count);
        // The pictures share the room with a gap between neighbours. Five in a room of 800 get 812
        // / 5 - 12 = 150.4 each, and 5 * 150.4 + 4 * 12 is 800 again. One alone stays at 210.
        float width = MathF.Min(LargeWidth, (room + Gap) / count - Gap);
        for (int i = 0; i < pictures.Count; i++)
        {
            pictures[i].Object.SetActive(i < loaded.Count);
            if (i < loaded.Count) pictures[i].Sprite = Resources.Load<Sprite>(loaded[i]);
            pictures[i].UiRect.Cover(new(i * (width + Gap), 0, width, width / Shape));
        }
    }

    public void Clear()
    {
        // The pictures drop their sprites first, so that none still shows one that is released
        // below.
        foreach (Image picture in pictures) picture.Sprite = null;
        foreach (string path in loaded) Resources.Release<Sprite>(path);
        loaded.Clear();
    }

    /// <summary>Those of the parts of the country that the company has reached.</summary>
    private static IEnumerable<KrMachine.MachineData> OfLevel(int level)
    {
        // Without a manager or a chosen slot there is nothing to ask, so this comes before the
        // profile is read.
        if (!KrMachineManager.Instance || KrProfileManager.ActiveSlot == KrProfileSlot.Undefined) return [];
        KrEVOStage reached = KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
        return KrMachineManager.Instance.AllMachineData.Where(machine => machine.UnlockLevel == level && machine.UnlockStage <= reached
            && !machine.isHidden && Resources.Exists<Template>($"KrVehicles/{machine.machineID}"));
    }
}
