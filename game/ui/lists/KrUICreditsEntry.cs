namespace Kr.UI;

/// <summary>A row of the credits: an organisation, its people below, and on some rows a logo on the left.</summary>
public sealed class KrUICreditsEntry : UiComponent
{
    internal const float Height = 112;
    private const float LogoWidth = 200;

    public KrUIText organisation_label = null!;
    public KrUIText members_label = null!;
    public RawImage? organisation_logo;

    /// <summary>The row has room for a logo.</summary>
    public bool useLogo;

    private string shownLogo = "";

    /// <summary>Adds an empty row to a list.</summary>
    public static KrUICreditsEntry Build(ScrollView list, bool useLogo = false)
    {
        Kit row = Kit.Row(list, Height, "Credits");
        Area place = row.Area.Inset(24, 14);
        row.Plate(row.Area, Palette.Ground).IsPointerTarget = false;
        Area logo = useLogo ? place.CutLeft(LogoWidth, 24) : default;
        return row.Parent.Add<KrUICreditsEntry>(entry =>
        {
            entry.useLogo = useLogo;
            entry.organisation_label = row.Label<KrUIText>(place.CutTop(44), "", Lettering.Strong, Palette.Text);
            entry.members_label = row.Label<KrUIText>(place, "", Lettering.Small, Palette.SoftText);
            if (!useLogo) return;
            entry.organisation_logo = row.Place("Logo", logo).Add<RawImage>();
            entry.organisation_logo.Object.SetActive(false);
        });
    }

    public void SetData(string organisation, IEnumerable<string> members)
    {
        organisation_label.Content = organisation;
        members_label.Content = string.Join(", ", members);
    }

    /// <param name="useLogo">Not asked: whether there is a logo was decided when the row was built.</param>
    public void SetData(string organisation, IEnumerable<string> members, string logoResourcePath, bool useLogo)
    {
        if (this.useLogo && Resources.Exists<Texture>(logoResourcePath))
        {
            shownLogo = logoResourcePath;
            organisation_logo!.Texture = Resources.Load<Texture>(logoResourcePath);
            organisation_logo.Object.SetActive(true);
        }
        SetData(organisation, members);
    }

    public void ClearData()
    {
        if (shownLogo.Length == 0) return;
        Resources.Release<Texture>(shownLogo);
        shownLogo = "";
        organisation_logo!.Texture = null;
        organisation_logo.Object.SetActive(false);
    }

    protected override void OnDestroy() => ClearData();
}
