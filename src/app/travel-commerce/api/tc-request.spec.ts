/*
 * Calls the two order clients with a fake HTTP client and session, and checks the URL, body and
 * headers that arrive at the HTTP client. The clients only describe their endpoints, so the
 * behaviour tested is that of the shared `tcOperations`. The session's `manipulateRequest` has its
 * say before a request is sent, and `start` decides what it returns.
 */
import { TestBed } from '@angular/core/testing';
import { TC_BASE_PATH } from '../../core/config/config-tokens';
import { TcOrderClient } from './tc-order-client';
import { TcOrdersClient } from './tc-orders-client';
import { TC_HTTP_CLIENT, TC_SESSION_SERVICE } from './travel-commerce-tokens';

/**
 * `adapted` is what the session changes. The empty default changes nothing, so the client's own
 * request is seen.
 */
function start(adapted: object = {}) {
  // Makes a new mock for each verb, so that their calls are recorded apart.
  const answer = () => vi.fn(() => Promise.resolve({}));
  const http = { get: answer(), post: answer(), put: answer(), delete: answer() };
  TestBed.configureTestingModule({
    providers: [
      { provide: TC_BASE_PATH, useValue: 'base' },
      { provide: TC_HTTP_CLIENT, useValue: http },
      { provide: TC_SESSION_SERVICE, useValue: { manipulateRequest: vi.fn(() => Promise.resolve(adapted)) } },
    ],
  });
  // The clients are injected after the fakes are provided, since their fields are set up on
  // creation.
  return { http, order: TestBed.inject(TcOrderClient), orders: TestBed.inject(TcOrdersClient) };
}

const json = 'application/json';

it('requests the bare path without filters, and sends given filters in their order and case', async () => {
  const { http, order, orders } = start();
  await order.tc_v1_order_initialize_post();
  await order.tc_v1_order_initialize_post('en-US', 'USD', false);
  // Without `answers: true` in the operation, no `Accept` header is expected.
  expect(http.post.mock.calls).toEqual([
    ['base/api/tc/v1/order/initialize', undefined, {}],
    ['base/api/tc/v1/order/initialize?CultureCode=en-US&CurrencyCode=USD&ProcessPayments=false', undefined, {}],
  ]);
  // The three leading undefined values leave no trace in the URL, but `false` must be sent.
  await orders.tc_v1_orders_singleton_get(undefined, undefined, undefined, 'Ada Mae', 'Kline', 'ABC123', false);
  const url = 'base/api/tc/v1/orders/singleton?FirstName=Ada%20Mae&LastName=Kline&ExternalRecordLocator=ABC123&StoreToSession=false';
  expect(http.get).toHaveBeenCalledExactlyOnceWith(url, { Accept: json });
});

it('sends the body as JSON, and encodes a key in the path', async () => {
  const { http, order } = start();
  // The key holds a slash, which would split the path, and `$&`, which has a special meaning in
  // the replacement text of `String.replace`.
  await order.tc_v1_order_items_itemKey_participants_put('a/b $&', { orderItemParticipantList: [{ key: 'p' }] });
  expect(http.put).toHaveBeenCalledExactlyOnceWith(
    'base/api/tc/v1/order/items/a%2Fb%20%24%26/participants',
    '{"orderItemParticipantList":[{"key":"p"}]}',
    { 'Content-Type': json },
  );
});

it('sends nothing when a required parameter is missing', async () => {
  const { http, order, orders } = start();
  await expect(order.tc_v1_order_items_itemKey_delete(null as never)).rejects.toThrow("The parameter 'itemKey' must be defined.");
  const find = orders.tc_v1_orders_singleton_get as unknown as (...values: unknown[]) => Promise<unknown>;
  // Undefined would only leave this optional flag out, but null is refused. The cast above gets
  // null past the compiler.
  await expect(find('1', '', '', '', '', '', null)).rejects.toThrow("The parameter 'storeToSession' cannot be null.");
  expect([http.delete, http.get].flatMap(({ mock }) => mock.calls)).toEqual([]);
});

it('lets the session override the request', async () => {
  // The session's headers replace the client's instead of joining them, so `Accept` is gone from
  // the expected call.
  const { http, order } = start({ url: 'elsewhere', headers: { Authorization: 'session' } });
  await order.tc_v1_order_get();
  expect(http.get).toHaveBeenCalledExactlyOnceWith('elsewhere', { Authorization: 'session' });
});
