/*
 * Shows or removes a label for each registered site and switches the object named by BlockOut
 * along with them. Everything runs through the setter of ShowSiteNames, which the manager's Stop
 * also uses to clear the labels. textMeshes holds the labels that RemoveNames has to destroy.
 */
using Kr.UI;

namespace Kr.Mission;

// A developer's aid: the names of all sites, written above them.
public partial class KrConstructionSiteManager
{
    private const string BlockOut = "BlockOut_ConstructionSites";

    public List<SceneObject> textMeshes = [];
    public SceneObject? sitesGO;

    private bool showSiteNames;

    public bool ShowSiteNames
    {
        get => showSiteNames;
        set
        {
            // Without this, setting true twice would add a second set of labels.
            if (showSiteNames == value) return;
            showSiteNames = value;
            if (value) AddNames();
            else RemoveNames();
            if (!sitesGO) sitesGO = SceneObject.Find(BlockOut);
            if (sitesGO) sitesGO.SetActive(value);
        }
    }

    public static void ToggleSiteNames()
    {
        if (Instance) Instance.ShowSiteNames = !Instance.ShowSiteNames;
    }

    private void AddNames()
    {
        // Sites registered later get no label until the names are switched off and on again.
        foreach (KrConstructionSite site in sites)
        {
            var label = new SceneObject(site.Object.Name, Object);
            label.Transform.Position = site.Transform.Position;
            label.Add<KrIngameText>().Init(site.Object.Name, ownFont: null, fontsize: 300, characterSize: 0.1f);
            textMeshes.Add(label);
        }
    }

    private void RemoveNames()
    {
        foreach (SceneObject label in textMeshes) label.Destroy();
        textMeshes.Clear();
    }
}
