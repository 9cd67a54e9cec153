/*
 * Holds fixed tables of summer looks for adults, children and runners, and derives further looks
 * from a given one: for bathing, under flour, in another frock, sitting down. Each of these
 * methods answers with a copy made by a with expression, so the entries of the tables stay as they
 * were and calls can be chained. Their order counts. Bathing sets the Hem that Seated reads, so it
 * comes first; InFrock paints Lap itself and comes after Seated, which may set Lap anew.
 */
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>How those are dressed who come to what has been finished: for a day in summer.</summary>
internal static class Guests
{
    /// <summary>
    /// How far down a hem reaches: the further below zero, the longer. Both lie under the -0.14 in
    /// Seated, so whoever wears one of them gets cloth on the lap when sitting.
    /// </summary>
    private const double Skirt = -0.34, Frock = -0.3;

    /// <summary>
    /// These have to stay above the tables. Static fields are filled in the order of the text, and
    /// the tables below would otherwise read colours that are not set yet, Runners too, which gets
    /// navy through Runner.
    /// </summary>
    private static readonly Finish sunny = Mustard.Lighter(26), sky = Cloth(0x6C93B4), poppy = Cloth(0xB4473C), leaf = Cloth(0x6E9160),
        rose = Cloth(0xC08088), mint = Cloth(0x8DB5A2), coral = Cloth(0xCB7A5E), lilac = Cloth(0x9385AE), sand = Cloth(0xB5A387),
        navy = Cloth(0x33455F), denim = Cloth(0x5C7896), straw = Cloth(0xC7AC74);

    /// <summary>They follow the townspeople in number.</summary>
    public static readonly Look[] Adults =
    [
        new(sunny, SkinFair, SkinFair, HairGrey, HairCut.Bob) { IsWoman = true, Hem = Frock, HasBareArms = true, Shoes = ShoeBrown,
            SunHat = straw },
        new(sky, sand, SkinDeep, HairBlack, HairCut.Short) { HasBareArms = true, IsInShorts = true, Shoes = ShoeWhite },
        new(poppy, SkinTan, SkinTan, HairBrown, HairCut.Long) { IsWoman = true, Hem = Skirt, HasBareArms = true, Shoes = ShoeWhite },
        new(Linen, navy, SkinFair, HairGrey, HairCut.Parted) { HasBareArms = true, Shoes = ShoeBrown, SunHat = straw.Lighter(18) },
        new(Linen, SkinBrown, SkinBrown, HairBlack, HairCut.Bob)
        {
            IsWoman = true, Below = leaf, Hem = Skirt, HasBareArms = true, Shoes = ShoeWhite, Bag = Bag.Shoulder,
        },
        new(coral, denim, SkinTan, HairBlack, HairCut.Short) { HasBareArms = true, IsInShorts = true, Shoes = ShoeBrown },
        new(sky.Lighter(26), SkinFair, SkinFair, HairBlond, HairCut.Tail) { IsWoman = true, Hem = Skirt, HasBareArms = true,
            Shoes = ShoeBrown },
        new(mint, sand, SkinFair, HairBrown, HairCut.Parted) { HasBareArms = true, Shoes = ShoeWhite },
        new(Linen, SkinDeep, SkinDeep, HairBlack, HairCut.Tail)
        {
            IsWoman = true, Below = poppy, Hem = Skirt, HasBareArms = true, Shoes = ShoeBrown,
        },
        new(leaf, sand, SkinFair, HairGrey, HairCut.Short) { Shirt = Linen, IsOpen = true, HasBareArms = true, Shoes = ShoeBrown },
        new(lilac, denim, SkinFair, HairBrown, HairCut.Tail) { IsWoman = true, HasBareArms = true, IsInShorts = true, Shoes = ShoeWhite },
        new(sunny, navy, SkinBrown, HairBlack, HairCut.Parted) { HasBareArms = true, IsInShorts = true, Shoes = ShoeWhite },
        new(rose, SkinTan, SkinTan, HairBlack, HairCut.Long) { IsWoman = true, Hem = Frock, HasBareArms = true, Shoes = ShoeWhite,
            SunHat = straw },
        new(poppy.Lighter(10), Linen, SkinDeep, HairBlack, HairCut.Short) { HasBareArms = true, Shoes = ShoeBrown },
    ];

    /// <summary>
    /// A child in a frock has its skin for legs as well, so they are bare below the hem. None has a
    /// Below, so in Seated the lap takes the paint of the coat.
    /// </summary>
    public static readonly Look[] Children =
    [
        new(Of(BrennarYellow), denim, SkinFair, HairBrown, HairCut.Tail) { IsWoman = true, HasBareArms = true, IsInShorts = true,
            Shoes = ShoeWhite },
        new(Of(ShopRed), navy, SkinBrown, HairBlack, HairCut.Short) { HasBareArms = true, IsInShorts = true, Shoes = ShoeWhite },
        new(Of(TrevaBlue), SkinFair, SkinFair, HairBlond, HairCut.Bob) { IsWoman = true, Hem = Frock, HasBareArms = true,
            Shoes = ShoeWhite },
        new(Of(QuistGreen), sand, SkinTan, HairBrown, HairCut.Parted) { Shoes = ShoeWhite, HasBareArms = true, IsInShorts = true },
        new(rose, SkinDeep, SkinDeep, HairBlack, HairCut.Tail) { IsWoman = true, Hem = Frock, HasBareArms = true, Shoes = ShoeWhite },
        new(Linen, poppy, SkinFair, HairBlond, HairCut.Short) { HasBareArms = true, IsInShorts = true, Shoes = ShoeBrown },
        new(mint, navy, SkinTan, HairBlack, HairCut.Bob) { IsWoman = true, HasBareArms = true, IsInShorts = true, Shoes = ShoeWhite },
        new(coral, denim, SkinFair, HairBrown, HairCut.Parted) { HasBareArms = true, IsInShorts = true, Shoes = ShoeWhite, SunHat = straw },
    ];

    public static readonly Look[] Runners =
    [
        Runner(ShopRed, SkinDeep, HairBlack), Runner(BrennarYellow, SkinFair, HairBlond, isWoman: true), Runner(TrevaBlue, SkinTan,
            HairBrown),
        Runner(MerchantOrange, SkinBrown, HairBlack, isWoman: true), Runner(QuistGreen, SkinFair, HairGrey),
        Runner(CraneBlue, SkinTan, HairBrown, isWoman: true),
    ];

    /// <summary>
    /// Bathing picks from these by number, so their order decides who wears what, and another
    /// length deals them out anew.
    /// </summary>
    private static readonly Finish[] swimwear =
        [poppy, navy, sunny, Of(PelgarTurquoise), coral, Of(TrevaBlue), leaf, Of(KobbinRaspberry)];

    /// <summary>The same person in a swimsuit or trunks.</summary>
    public static Look Bathing(Look look, int number)
    {
        // Both are shorter than the limit in Seated, so a bather who sits gets no cloth on the
        // lap: trunks are drawn up from -0.07 to -0.045, and a suit stays at -0.03.
        const double Suit = -0.03, Trunks = -0.07;
        // Numbers past the end start again: 9 gives navy, the second of eight. A negative number
        // would leave a negative remainder and fail as an index.
        Finish cloth = swimwear[number % swimwear.Length];
        // A suit is a coat of cloth over bare legs; trunks are legs of cloth, cut to shorts, below
        // a coat of skin. Skin, hair and Lap stay as they were.
        return look with
        {
            Coat = look.IsWoman ? cloth : look.Skin, Legs = look.IsWoman ? look.Skin : cloth, Below = cloth, Sleeves = look.Skin,
            Shoes = look.Skin, Hem = look.IsWoman ? Suit : Trunks, HasBareArms = true, IsInShorts = !look.IsWoman, IsOpen = false,
            Shirt = null, Scarf = null, Bag = Bag.None, SunHat = null,
        };
    }

    /// <summary>The same person below a sack of flour that has burst.</summary>
    public static Look Floured(Look look)
    {
        const double Flour = 0.65; // on cloth and hair; skin is white all over
        // Legs, Below, Sleeves and Shoes keep their paint. The hat goes, as it would keep its own
        // above white hair.
        return look with
        {
            Coat = look.Coat.Towards(FrameWhite, Flour), Hair = look.Hair.Towards(FrameWhite, Flour),
            Skin = FrameWhite.On(SurfaceKind.Plastic), SunHat = null,
        };
    }

    /// <summary>The same woman in another frock, also where it lies on her thighs.</summary>
    public static Look InFrock(Look look, Finish paint) => look with { Coat = Of(paint), Lap = Of(paint) };

    /// <summary>Without a bag, and with a skirt that lies on the thighs; a shirt ends above them.</summary>
    public static Look Seated(Look look)
    {
        const double Long = -0.14, Tucked = -0.045;
        Look sitting = look with { Bag = Bag.None };
        // A short hem is only drawn up, and never let down. A long one, such as -0.34, keeps its
        // length and gets a Lap: in the paint of Below where the skirt is a piece of its own,
        // otherwise in that of the coat, which is then a frock. Exactly -0.14 counts as long.
        return look.Hem > Long ? sitting with { Hem = Math.Max(look.Hem, Tucked) } : sitting with { Lap = look.Below ?? look.Coat };
    }

    /// <summary>
    /// Sleeves are painted as skin besides HasBareArms being set, so that a vest shows no sleeve;
    /// the tables of adults and children leave Sleeves alone.
    /// </summary>
    private static Look Runner(Finish vest, Finish skin, Finish hair, bool isWoman = false) =>
        new(Of(vest), navy, skin, hair, isWoman ? HairCut.Tail : HairCut.Short)
        {
            IsWoman = isWoman, HasBareArms = true, IsInShorts = true, Sleeves = skin, Shoes = ShoeWhite,
        };

    private static Finish Cloth(uint colour) => new(colour, SurfaceKind.Cloth);

    private static Finish Of(Finish paint) => paint.On(SurfaceKind.Cloth);
}
