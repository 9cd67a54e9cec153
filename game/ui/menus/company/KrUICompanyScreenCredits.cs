using Kr.Localization;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenCredits>(ScreenType.ContactCredits, above: ScreenType.ContactSelection)]

namespace Kr.UI;

/// <summary>Those who made the game.</summary>
public sealed class KrUICompanyScreenCredits : KrUIScreen
{
    private readonly List<KrUICreditsEntry> rows = [];
    private PageFrame frame = null!;
    private ScrollView list = null!;
    private KrUICreditsData? credits;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.credits_title);
        Area place = PageFrame.ForWholeRows(frame.Place, KrUICreditsEntry.Height, 8);
        list = frame.Kit.List(place with { X = place.X - 10, Width = place.Width + 20 });
        credits = KrUICreditsData.LoadCreditsData();
    }

    public override void FillScreen()
    {
        frame.ShowKeys();
        foreach (KrUICreditsDataEntry entry in credits?.dataEntries ?? [])
        {
            bool hasLogo = entry.logoResourcePath.Length > 0;
            KrUICreditsEntry row = KrUICreditsEntry.Build(list, hasLogo);
            row.SetData(entry.organisation, entry.members, entry.logoResourcePath, hasLogo);
            ControlLook.On(row.Object.Add<Selectable>(), null, default, shrinks: false).FrameDistance = -5;
            rows.Add(row);
        }
        NavigationStartElement = rows.Count > 0 ? rows[0].Get<Selectable>() : null;
    }

    public override void ClearScreen()
    {
        foreach (KrUICreditsEntry row in rows) row.Object.DestroyNow();
        rows.Clear();
    }
}
