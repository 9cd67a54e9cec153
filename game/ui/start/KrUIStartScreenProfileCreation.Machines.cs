/*
 * Shows up to four of the machines from defaultMachineData on the last page. BuildYard makes the
 * labels and empty pictures once; ShowYard fills the pictures when the yard appears and releases
 * them when it goes.
 */
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

// A look into the yard, where some of the first machines stand.
public sealed partial class KrUIStartScreenProfileCreation
{
    private const int Shown = 4;

    private readonly List<(Image Picture, string Path)> firstMachines = [];
    private SceneObject? yard;

    private void BuildYard(Kit kit, Area row)
    {
        // Without a machine manager yard stays null, and ShowYard does nothing.
        if (!KrMachineManager.Instance) return;
        KrMachineManager.InitialMachineData[] all = KrMachineManager.Instance.defaultMachineData;
        Kit group = kit.Group(row, "Yard");
        yard = group.Parent;
        Area[] places = row.Columns(Shown, 16);
        for (int i = 0; i < Shown && i < all.Length; i++)
        {
            // Spreads the picks over the whole list: of 10 machines it takes 0, 2, 5 and 7, of 3
            // it takes 0, 1 and 2. An empty list never gets here, so there is no division by zero.
            KrMachine.MachineID id = all[i * all.Length / Math.Min(Shown, all.Length)].machineID;
            Area name = places[i].CutBottom(40);
            group.Label(name, KrTextManager.GetTranslationId(id), Lettering.SmallStrong, Palette.Text);
            firstMachines.Add((group.Picture(null, places[i], Kit.Corner), $"UI/Machines/{id}"));
        }
    }

    /// <summary>The pictures are in memory only while they are seen.</summary>
    private void ShowYard(bool show)
    {
        // A repeated call ends here, so pictures are not released twice.
        if (!yard || yard.ActiveSelf == show) return;
        yard.SetActive(show);
        foreach ((Image picture, string path) in firstMachines)
        {
            picture.Show(show ? Pictures.Find(path) : null);
            if (!show && Resources.Exists<Sprite>(path)) Resources.Release<Sprite>(path);
        }
    }
}
