/*
 * Offers the button's Node under the name gameObj.
 */
using Engine;

namespace Brindlecove;

[Pending("the actions of a selected building")]
public class TQTaskButton : TQTriggerPopupButton
{
    public Node gameObj => Node;
}
