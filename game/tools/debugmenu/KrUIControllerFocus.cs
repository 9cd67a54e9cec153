namespace Kr.UI;

/// <summary>Gives the frame round the selected control its colour, which developers can change while the game runs.</summary>
public sealed class KrUIControllerFocus : KrBehaviour
{
    public Image image = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        image = Get<Image>()!;
        ChangeColor();
        FocusColorData.onColorChange += ChangeColor;
    }

    protected override void OnDestroy()
    {
        FocusColorData.onColorChange -= ChangeColor;
        base.OnDestroy();
    }

    // How far the frame has faded in is its control's affair.
    private void ChangeColor() => image.Color = ((Color)FocusColorData.Color).WithAlpha(image.Color.A);

    /// <summary>The colours that all focus frames choose from.</summary>
    public static class FocusColorData
    {
        private const int YellowOfTheGame = 2;

        private static Color32[] focusColors = InitialColors;
        private static int currentPointer = YellowOfTheGame;

        public static event Action? onColorChange;

        private static Color32[] InitialColors =>
        [
            KrUIHelper.COLOR_HIGHLIGHT_RED, KrUIHelper.COLOR_BLUE, KrUIHelper.COLOR_YELLOW, KrUIHelper.COLOR_RED, KrUIHelper.COLOR_GREEN,
            KrUIHelper.COLOR_GREY, KrUIHelper.COLOR_DARKBLUE, KrUIHelper.COLOR_LIGHT_GREEN, KrUIHelper.COLOR_PINK,
            KrUIHelper.COLOR_ORANGE_RED,
        ];

        public static IReadOnlyList<Color32> FocusColors => focusColors;

        public static Color32 Color => focusColors[currentPointer];

        /// <summary>Below the first colour comes the last, after the last the first.</summary>
        public static int CurrentPointer
        {
            get => currentPointer;
            set
            {
                if (value == currentPointer) return;
                currentPointer = value < 0 ? value + focusColors.Length : value % focusColors.Length;
                onColorChange?.Invoke();
            }
        }

        public static void ChangeColor(int index, Color32 color)
        {
            if (index < 0 || index >= focusColors.Length) return;
            focusColors[index] = color;
            if (index == currentPointer) onColorChange?.Invoke();
        }

        public static void ResetColors() => focusColors = InitialColors;

        /// <summary>The colour in use as it is written for the web: #RRGGBBAA.</summary>
        public static string CurrentColorToHex() => ToHex(Color);

        internal static string ToHex(Color32 color) => $"#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}";
    }
}
