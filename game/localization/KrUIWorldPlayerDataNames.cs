using Kr.Persistence;

namespace Kr.UI;

/// <summary>Writes the player's name, or that of the company, on a sign.</summary>
public sealed class KrUIWorldPlayerDataNames : KrBehaviour
{
    public enum TargetName { None = 0, PlayerName = 1, CompanyName = 2 }

    public KrUIWorldText? sdfText;
    public TargetName targetName;
    public bool usePlayerColor, toCaps;

    // The world stays when a company is left, so the sign is written anew for each game.
    protected override void OnEnable()
    {
        base.OnEnable();
        KrEvents.GameStarted += OnGameStarted;
        UpdateText();
    }

    protected override void OnDisable()
    {
        KrEvents.GameStarted -= OnGameStarted;
        base.OnDisable();
    }

    private void OnGameStarted(KrGameStartedArgs args) => UpdateText();

    public void UpdateText()
    {
        if (!sdfText) return;
        string name = "No active profile";
        if (KrProfileManager.ActiveSlot != KrProfileSlot.Undefined)
        {
            KrProfile profile = KrProfileManager.ActiveProfile;
            name = targetName switch
            {
                TargetName.PlayerName => profile.profileName,
                TargetName.CompanyName => profile.companyName.Length > 0 ? profile.companyName : profile.profileName,
                _ => throw new InvalidOperationException($"The sign {Object.Name} names neither player nor company."),
            };
            if (usePlayerColor) sdfText.Color = ((Color)profile.companyColor).WithAlpha(1); // a company without one has a clear one
        }
        sdfText.Content = toCaps ? Capitals.Of(name) : name;
    }
}
