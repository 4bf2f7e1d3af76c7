/*
 * Counts how often two discs on a scaled board begin to touch.
 */
using Brindlecove.App;
using Engine;

namespace Brindlecove.Tests.Engine.World;

public class ContactTests : GameTest
{
    /// <summary>
    /// The discs stay 50 apart at either scale. Full radii add up to 60 and touch, halved ones to
    /// 30 and do not.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(0.5f, 0)]
    public void Discs_shrink_with_their_board(float scale, int touches)
    {
        var (moving, still) = (new Contact { Radius = 30 }, new Contact { Radius = 30 });
        var began = 0;
        moving.Began += _ => began++;
        Show(new Node("Board")
        {
            Scale = new(scale, scale, 1),
            Children = { new Node("Moving") { Components = { moving } }, new Node("Still") { Components = { still }, Place = new(50 / scale, 0) } },
        });
        Robot.Frames(2);
        Assert.Equal(touches, began);
    }
}
