namespace Brindlecove.Rules;

static class Round
{
    /// <summary>Halves go to the even neighbour.</summary>
    public static int Nearest(float value) => (int)MathF.Round(value);
}
