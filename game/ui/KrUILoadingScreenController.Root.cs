namespace Kr.UI;

public partial class KrUILoadingScreenController : KrUIRootElement
{
    public static KrUILoadingScreenController Create() => NewCanvas("Loading screen", KrUILayer.LoadingScreen).Add<KrUILoadingScreenController>();
}
